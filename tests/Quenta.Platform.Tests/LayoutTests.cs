/*
 * Checks the bounds that rows and columns give their children, how often they measure them, and
 * whether a cached view is redrawn after a change inside it. Letters stands in for wrapping text
 * and counts its measurements, so needless layout work shows up as a number. Changes take effect
 * at the next Step, so each test steps the Headless before it reads bounds or pixels.
 */
using SkiaSharp;

namespace Quenta.Platform.Tests;

public class LayoutTests
{
    /// <summary>Wraps like a text of ten letters, each 10 wide and 10 high.</summary>
    private sealed class Letters : View
    {
        public int Measured;

        /// <summary>
        /// The height depends on the width offered: 50 fits 5 letters per line and gives 50 by 20,
        /// while 100 or more gives a single line of 100 by 10. At least one letter stays on a line,
        /// however narrow it is.
        /// </summary>
        protected override SKSize MeasureContent(float maxWidth)
        {
            Measured++;
            var perLine = Math.Clamp((int)(maxWidth / 10), 1, 10);
            return new SKSize(perLine * 10, MathF.Ceiling(10f / perLine) * 10);
        }
    }

    [Fact]
    public void A_growing_text_in_a_row_makes_the_row_higher_when_it_wraps()
    {
        using var headless = new Headless();
        Letters text;
        View below, after;
        headless.Stage.Scenes.Add(new Column
        {
            Width = 100, Align = Align.Stretch,
            Children =
            [
                new Row { Gap = 5, Children = [new View { Width = 20, Height = 5 }, text = new Letters { Grow = 1 }, after = new View { Width = 20, Height = 5 }] },
                below = new View { Height = 5 },
            ],
        });
        headless.Step();
        // The fixed views and two gaps take 50 of the 100, so the text gets the other 50 and wraps
        // into two lines. The row grows to 20, which is where the view below starts.
        Assert.Equal(SKRect.Create(25, 0, 50, 20), text.Bounds);
        Assert.Equal(80, after.Bounds.Left);
        Assert.Equal(20, below.Bounds.Top);

        // Unchanged views aren't laid out again, however often their neighbors move.
        var measured = text.Measured;
        below.Height = 10;
        headless.Step();
        // Both changes fall between two steps and cancel out, so the text must not be measured
        // again.
        after.Width = 19;
        after.Width = 20;
        headless.Step();
        Assert.Equal(measured, text.Measured);
    }

    [Fact]
    public void Nested_stacks_are_measured_only_once()
    {
        using var headless = new Headless();
        var text = new Letters();
        View nest = text;
        // If each of the 12 stacks measured its child twice, the text would be measured 4096
        // times.
        for (var i = 0; i < 12; i++) nest = i % 2 == 0 ? new Row { Children = [nest] } : new Column { Align = Align.Stretch, Children = [nest] };
        headless.Stage.Scenes.Add(nest);
        headless.Step();
        Assert.Equal(SKRect.Create(100, 10), text.Bounds);
        Assert.Equal(1, text.Measured);
    }

    [Fact]
    public void A_cached_picture_shows_changes_inside_it()
    {
        using var headless = new Headless();
        View dot;
        headless.Stage.Scenes.Add(new View
        {
            Anchor = Anchor.Fill, Cached = true, Overflow = 0,
            Children = [dot = new View { Width = 10, Height = 10, Background = new Fill(SKColors.Red) }],
        });
        Assert.Equal(SKColors.Red, Pixel(1, 1));
        // Each change from here on concerns the child, while the cache belongs to its parent. A
        // cache that wasn't renewed would still show the dot in its old place or color.
        dot.Offset = new System.Numerics.Vector2(20, 0);
        Assert.Equal((SKColors.Black, SKColors.Red), (Pixel(0, 0), Pixel(20, 0)));
        dot.Background = new Fill(SKColors.Blue);
        Assert.Equal(SKColors.Blue, Pixel(20, 0));
        dot.Visible = false;
        Assert.Equal(SKColors.Black, Pixel(20, 0));

        SKColor Pixel(int x, int y)
        {
            headless.Step();
            using var picture = headless.Render();
            return picture.GetPixel(x, y);
        }
    }

    private sealed record Fill(SKColor Color) : Background
    {
        protected internal override void Draw(SKCanvas canvas, SKRect area, float alpha)
        {
            using var paint = new SKPaint { Color = Color };
            canvas.DrawRect(area, paint);
        }
    }
}
