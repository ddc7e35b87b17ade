/*
 * Measures a virtual list of 10,000 cards at rest, while it scrolls and while it jumps. Steps with
 * layout and painting are timed apart, so that a slow frame can be assigned to one of them. The
 * list asks Cards for its cells, and Cards fills a Card that it takes from the list.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Benchmarks.Figures;

public static class Lists
{
    /// <summary>A list of 10,000 cards with three texts each, five of them in sight.</summary>
    public static void TenThousandCells()
    {
        using var headless = new Headless();
        var list = headless.Stage.Scenes.Add(new VirtualList { Anchor = Anchor.Fill, Spacing = 20, Padding = 48, Delegate = new Cards() });
        headless.Run(.1);
        using var bitmap = new SKBitmap(headless.Width, headless.Height);
        using var canvas = new SKCanvas(bitmap);
        Measure.Run("steps and layout at rest", () => headless.Step());
        Measure.Run("painting at rest", () => headless.Stage.Render(canvas), 300);
        Measure.Run("steps and layout while it scrolls 12 px a frame", () =>
        {
            // The remainder brings the position back to the start at the end of the range, so that
            // the scrolling never runs out of cells.
            list.Position = (list.Position + 12) % list.Range;
            headless.Step();
        });
        Measure.Run("the same, painted", () =>
        {
            list.Position = (list.Position + 12) % list.Range;
            headless.Step();
            headless.Stage.Render(canvas);
        }, 300);
        Measure.Run("jumping anywhere", () =>
        {
            // 7919 is prime and no divisor of 10,000, so successive frame counts spread over the
            // whole list before an index repeats: count 1 gives cell 7919, 2 gives 5838, 3 gives
            // 3757.
            list.JumpTo((int)(FrameTime.Count * 7919 % list.NumberOfCells));
            headless.Step();
        });
    }

    private sealed class Cards : IVirtualListDelegate
    {
        public int GetNumberOfCells(VirtualList list) => 10_000;

        public float GetCellViewSize(VirtualList list, int dataIndex) => Look.SizeTile;

        public View GetCellView(VirtualList list, int dataIndex)
        {
            // Both texts that depend on the index are set on each call, whatever the card showed
            // before; the third is the same for all cards and is set once, in the constructor.
            var card = list.Take<Card>();
            card.Title.Text = $"Song {dataIndex}";
            card.Number.Text = $"{dataIndex}";
            return card;
        }
    }

    private sealed class Card : Button
    {
        public readonly Label Title = new("", new TextStyle(22, 800));
        public readonly Label Number = new("", new TextStyle(15)) { Color = Look.TextMuted };

        public Card()
        {
            Background = Surface.Card;
            Children =
            [
                new Row
                {
                    Anchor = Anchor.Fill, Padding = 24, Gap = 16, Align = Align.Center,
                    Children = [new Column { Grow = 1, Gap = 4, Children = [Title, new Label("A sentence that says what it is", new TextStyle(17))] }, Number],
                },
            ];
        }
    }
}
