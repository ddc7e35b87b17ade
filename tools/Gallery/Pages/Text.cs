/*
 * Lays out sample labels that exercise the text drawing, in three columns. The first has markup,
 * several scripts, right-to-left text and alignment; the second has labels in a narrow column that
 * must cut, shrink, balance or break their text; the third draws numbers straight onto the canvas
 * with a TextPen. Everything is fixed text, so a change in the drawing shows up as a change in the
 * picture.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Gallery.Pages;

public static class Text
{
    private static readonly TextStyle Body = new(17);
    private static readonly TextStyle Title = new(34, 800) { LetterSpacing = -.025f, WordSpacing = .06f, LineHeight = 1.15f };

    public static View Labels() => new Row
    {
        Anchor = Anchor.Fill, Padding = 40, Gap = 40, Background = new Surface(Look.GroundSky),
        Children =
        [
            new Column
            {
                // Some of these labels hold signs that only look like markup, such as "3 < 4 <3"
                // and an unknown tag. The last passes a name through RichText.Escape, so that a
                // tag inside it is shown as text instead of colouring it.
                Width = 560, Gap = 20, Align = Align.Stretch,
                Children =
                [
                    new Label("Chords training", Title),
                    new Label("E<sub>5</sub>  Am<sup>7</sup>  <b>strong</b>, <i>slanted</i>, <color=#FFFFFF80><size=70%>120 / <mark=#606BFF80>300</mark></color></size> end</b>", Body with { Size = 26 }),
                    new Label("<mspace=7>1</mspace>:<mspace=7>11</mspace>  <voffset=0.3em><size=75%>12</size></voffset>/30  3 < 4 <3 <unknown>", Body),
                    new Label("吉他 · ギターを弾こう · 기타 연주 · Гитара · Κιθάρα · ♭II ♯", Body),
                    new Label("שלום עולם and مرحبا", Body),
                    new Label("日本語の文章は、どこでも改行できますが、句読点は行の頭に来ません。「括弧」も同じです。", Body) { Width = 300 },
                    new Label("One\n<align=center>Two in the middle\n<align=right>Three", Body),
                    new Label("A name from outside: " + RichText.Escape("<color=red>Eve</color>"), Body),
                ],
            },
            new Column
            {
                Width = 300, Gap = 20, Align = Align.Stretch,
                Children =
                [
                    Framed(new Label("This text is longer than the two lines that it may take, so what is left of it ends in dots, and nobody can read it.", Body) { MaxLines = 2 }),
                    Framed(new Label("One line that is somewhat too long for its place", Body) { MaxLines = 1 }),
                    Framed(new Label("One line that shrinks to its place, but only a little", Body) { MaxLines = 1, SmallestZoom = .6f }),
                    Framed(new Label("Lines that are equally long look better than a short last one", Body) { Balanced = true, TextAlign = Align.Center }),
                    Framed(new Label("In the middle of a higher view", Body) { Height = 100, VerticalAlign = Align.Center, TextAlign = Align.Center }),
                    Framed(new Label("Averyveryveryveryveryveryveryverylongword", Body)),
                ],
            },
            new Numbers(),
        ],
    };

    /// <summary>
    /// Gives the label a background so that its box can be seen next to its text, and returns the
    /// same label for use in a list.
    /// </summary>
    private static View Framed(Label label)
    {
        label.Background = Surface.Control;
        return label;
    }

    private sealed class Numbers : View
    {
        /// <summary>
        /// Made once for the view and used again for each number and each drawing.
        /// </summary>
        private readonly TextPen _pen = new(new TextStyle(26, 800));

        /// <summary>
        /// Four cells of 50 in each direction, the same grid that Draw counts on.
        /// </summary>
        public Numbers() => Width = Height = 200;

        protected override void Draw(SKCanvas canvas)
        {
            // Fills the grid row by row, with each number centred in its cell. For 6 the column is
            // 2 and the row 1, which gives 125 across and 75 down.
            for (var i = 0; i < 16; i++) _pen.WriteCentered(canvas, i.ToString(), 25 + i % 4 * 50, 25 + i / 4 * 50, SKColors.White);
        }
    }
}
