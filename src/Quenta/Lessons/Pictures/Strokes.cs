using Quenta.Highway;
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The hand moves down on each beat and up between beats, even when it doesn't hit the strings.</summary>
internal sealed class Strokes : DrawnPicture
{
    private const int Beats = 4;
    private const float Wide = 124;

    // Height of the first string, and the distance between strings.
    private const float High = 216;
    private const float Gap = 44;

    protected override void Paint(PicturePen pen)
    {
        for (var line = 0; line < NeckPlan.Strings; line++)
            pen.Line(2 + line * .8f, Look.TextSoft.WithAlpha(90), new(-200, High + line * Gap), new(1480, High + line * Gap));
        const float above = High - Gap / 2, below = High + (NeckPlan.Strings - .5f) * Gap;
        for (var i = 0; i < Beats * 2; i++)
        {
            var x = 640 + (i - Beats + .5f) * Wide;
            var isBeat = i % 2 == 0;
            var tone = isBeat ? Look.LightWarm : Look.String;
            if (isBeat) pen.Glow(x, (above + below) / 2, 190, Look.String, .6f);
            pen.Arrow(new(x, isBeat ? below : above), new(x, isBeat ? above : below), isBeat ? 12 : 8, tone);
            StrokeSign.Paint(pen.Canvas, isBeat, x, 506, 3.4f, tone);
            pen.Text(isBeat ? (i / 2 + 1).ToString() : "&", x, 562, isBeat ? Look.TextMain : Look.TextMuted);
        }
    }
}
