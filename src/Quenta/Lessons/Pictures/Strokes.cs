using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The hand goes down on each beat and up between them, whether it strikes the strings or not.</summary>
internal sealed class Strokes : DrawnPicture
{
    private const int Beats = 4;
    private const float Wide = 124;

    protected override void Paint(PicturePen pen)
    {
        for (var i = 0; i < Beats * 2; i++)
        {
            var x = 640 + (i - Beats + .5f) * Wide;
            var isBeat = i % 2 == 0;
            var tone = isBeat ? Look.LightWarm : Look.String;
            if (isBeat) pen.Glow(x, 360, 190, Look.String, .6f);
            pen.Arrow(new(x, isBeat ? 250 : 460), new(x, isBeat ? 460 : 250), isBeat ? 12 : 8, tone);
            pen.Text(isBeat ? (i / 2 + 1).ToString() : "&", x, 530, isBeat ? Look.TextMain : Look.TextMuted);
        }
    }
}
