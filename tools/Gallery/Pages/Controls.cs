/*
 * Shows the bare controls of the platform: two virtual lists, and a page of buttons, switches,
 * sliders, text fields and a chart. The lists ask Rows for the number, size and content of their
 * cells, and Rows labels a Cell that it takes from the list. On the plain page the callbacks write
 * to one shared label, which makes their effect visible. PlainSwitch and PlainSlider add the
 * drawing, while the state they draw, such as Way, Share and IsPressed, comes from their base
 * classes.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Gallery.Pages;

public static class Controls
{
    /// <summary>Ten thousand rows, with as many columns above them.</summary>
    public static View LongList() => new Column
    {
        Anchor = Anchor.Fill, Background = new Surface(Look.GroundSky), Align = Align.Stretch,
        Children =
        [
            new VirtualList { Horizontal = true, Height = 200, Spacing = Look.SpaceRow, Padding = new Edges(Look.SpaceEdge, Look.SpaceGroup), Delegate = new Rows() },
            new VirtualList { Grow = 1, Spacing = Look.SpaceRow, Padding = new Edges(Look.SpaceEdge, Look.SpaceGroup), Delegate = new Rows() },
        ],
    };

    /// <summary>The plain controls of the platform. The program's own buttons and sliders look better.</summary>
    public static View Plain()
    {
        // Captured by the callbacks below and by Field, so the label shows whichever event came
        // last.
        var heard = new Label("Nothing yet", new TextStyle(17)) { Color = Look.TextSoft };
        var on = new PlainSwitch { IsOn = true, Changed = value => heard.Text = value ? "on" : "off" };
        return new Row
        {
            Anchor = Anchor.Fill, Background = new Surface(Look.GroundSky), Padding = 60, Gap = 60,
            Children =
            [
                new Column
                {
                    Width = 400, Gap = 30, Align = Align.Stretch,
                    Children =
                    [
                        heard,
                        new Row
                        {
                            Gap = 20,
                            Children =
                            [
                                new Cell { Width = 110, Height = 56, Clicked = () => heard.Text = "clicked" },
                                new Cell { Width = 110, Height = 56, Usable = false, Alpha = Look.Dimmed },
                                on, new PlainSwitch(),
                            ],
                        },
                        new PlainSlider { Height = 44, Inset = 12, Value = .3f, Changed = value => heard.Text = $"{value:0.00}" },
                        new PlainSlider { Height = 44, Inset = 12, Value = 3, Max = 5, Whole = true, Changed = value => heard.Text = $"{value}" },
                        Field("Your name", ""), Field("Your name", "Ann and a name that is too long for the field"), Field("Password", "secret", isMasked: true),
                    ],
                },
                new LineChart { Width = 400, Height = 200, Top = 2400, Color = Look.String, Values = [180, 400, 600, 550, 850, 350, 900, 1200, 1400, 1100, 1600, 2000, 2400, 2150, 2000, 1240] },
            ],
        };

        // Wraps the text field in a padded well, since the row supplies the background and the
        // field only the text. The typed text goes to the label escaped, so that characters with a
        // meaning in rich text appear as they were typed.
        View Field(string hint, string text, bool isMasked = false) => new Row
        {
            Padding = new Edges(20, 16), Background = Surface.Well with { Radius = Look.RadiusControl },
            Children =
            [
                new TextField
                {
                    Grow = 1, Placeholder = hint, Text = text, IsMasked = isMasked,
                    Changed = typed => heard.Text = RichText.Escape(typed), Submitted = () => heard.Text = "submitted",
                },
            ],
        };
    }

    private sealed class PlainSwitch : Switch
    {
        public PlainSwitch() => (Width, Height) = (60, 36);

        protected override void Draw(SKCanvas canvas)
        {
            // Paints from back to front: the groove, the coloured part, then the knob. The knob is
            // 27 wide and moves by 33 * Way, so at Way 1 it ends at 60, the full width. The
            // coloured part is 27 + 33 * Way wide and therefore ends at the knob's right edge in
            // any position.
            Surface.Well.Paint(canvas, SKRect.Create(0, 7, 60, 22));
            Surface.Tail(Look.Success).Paint(canvas, SKRect.Create(0, 7, 27 + 33 * Way, 22), Way);
            Surface.Bright(IsOn ? Look.Success : Look.TextMuted, Look.RadiusSmall).Paint(canvas, SKRect.Create(33 * Way, 0, 27, 36));
        }
    }

    private sealed class PlainSlider : Slider
    {
        protected override void Draw(SKCanvas canvas)
        {
            // The centre of the ball, kept Inset away from both ends. With a width of 400, an
            // Inset of 12 and a Share of .3 it is 12 + .3 * 376 = 124.8.
            var ball = Inset + Share * (Size.Width - 2 * Inset);
            Surface.Well.Paint(canvas, SKRect.Create(0, 18, Size.Width, 8));
            Surface.Tail(Look.Action).Paint(canvas, SKRect.Create(0, 18, ball, 8));
            // The resting radius equals the Inset of 12 that Plain sets, so the ball just touches
            // the slider's edge at either end. The vertical centre of 22 is half of the Height of
            // 44 set there; change these numbers together.
            var radius = IsPressed ? 15 : 12;
            Surface.Tail(Look.LightCold).Paint(canvas, SKRect.Create(ball - radius, 22 - radius, 2 * radius, 2 * radius));
        }
    }

    private sealed class Rows : IVirtualListDelegate
    {
        public int GetNumberOfCells(VirtualList list) => 10_000;

        /// <summary>
        /// Ignores the list and the index, so the horizontal and the vertical list get the same
        /// size.
        /// </summary>
        public float GetCellViewSize(VirtualList list, int dataIndex) => Look.SizeTile;

        public View GetCellView(VirtualList list, int dataIndex)
        {
            // The title is set on every call, so the text does not depend on what the cell showed
            // before.
            var cell = list.Take<Cell>();
            cell.Title.Text = $"Row {dataIndex}";
            return cell;
        }
    }

    private sealed class Cell : Button
    {
        /// <summary>
        /// Initialised before the constructor body, which adds it to Children. It is public so that
        /// Rows can set the text.
        /// </summary>
        public readonly Label Title = new("", new TextStyle(22, 800)) { Anchor = Anchor.MiddleLeft, X = 24 };

        public Cell()
        {
            Background = Surface.Card;
            FocusRadius = Look.RadiusCard;
            Children = [Title];
        }

        protected override void OnStateChanged() => Background = IsOver ? Surface.CardLit : Surface.Card;
    }
}
