/*
 * Paints a glow, two strings that swing against each other, and a bright card with the icon on
 * top. Draw works out the swing from the clock on each call, and Waves turns it into a path.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A vibrating string with an icon for the popup's subject.</summary>
public sealed class SoundingSign(Icon icon, SKColor tone) : View
{
    private const float Middle = 88;
    private const float Swing = 12;
    /// <summary>
    /// One full cycle: the swing is 12 at 0, -12 at .25 and 12 again at .5.
    /// </summary>
    private const double SecondsToAndFro = .5;

    protected override void Draw(SKCanvas canvas)
    {
        var x = Size.Width / 2;
        using var light = Halo.Light(new SKPoint(x, Middle), Middle, tone, .5f);
        using var paint = new SKPaint { IsAntialias = true, Shader = light };
        canvas.DrawRect(SKRect.Create(Size), paint);
        // A shader would take the place of the colors set for the strings below.
        paint.Shader = null;

        paint.IsStroke = true;
        // It moves as long as the popup is open.
        var swing = Swing * (float)Math.Cos(FrameTime.Now / SecondsToAndFro * Math.Tau);
        // The thin, fainter string comes first, so the strong one lies over it.
        foreach (var (side, width, alpha) in new[] { (-1, Look.SizeString / 2, .6f), (1, Look.SizeString, 1) })
        {
            using var sounding = Waves(x, side * swing);
            paint.StrokeWidth = width;
            paint.Color = Look.String.WithAlpha((byte)(255 * alpha));
            canvas.DrawPath(sounding, paint);
        }
        (Surface.Bright(tone, Look.RadiusCard) with { Edge = default }).Paint(canvas, SKRect.Create(x - 33, 44, 66, 88));
        icon.Paint(canvas, x - 20, 68, 40, Look.On(tone));
    }

    private static SKPath Waves(float x, float swing)
    {
        using var path = new SKPathBuilder();
        // The gap from x - 34 to x + 34 leaves room for the card, which is 66 wide.
        foreach (var (from, to) in new[] { (x - 188, x - 34), (x + 34, x + 188) })
        {
            path.MoveTo(from, Middle);
            // One whole sine period per piece, so both of its ends stay at Middle whatever the
            // swing.
            for (var at = from + 2; at <= to; at += 2)
                path.LineTo(at, Middle + swing * MathF.Sin((at - from) / (to - from) * MathF.Tau));
        }
        return path.Detach();
    }
}
