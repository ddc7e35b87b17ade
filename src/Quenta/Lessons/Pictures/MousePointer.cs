/*
 * Paints a white arrow with a dark edge, scaled around its tip; callers first move the canvas to
 * where the tip belongs.
 */
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A mouse pointer.</summary>
internal static class MousePointer
{
    public const float Height = 34;

    /// <summary>The tip is at 0, 0.</summary>
    public static void Paint(SKCanvas canvas, float scale)
    {
        using var arrow = SKPath.ParseSvgPathData("M0 0V30L7 23.5L11.5 34L16.5 32L12 21.5H21.5Z");
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 3, StrokeJoin = SKStrokeJoin.Round, Color = Look.GroundDeep };
        canvas.Save();
        canvas.Scale(scale);
        // The outline goes first, and the white fill then covers its inner half.
        canvas.DrawPath(arrow, paint);
        paint.IsStroke = false;
        paint.Color = SKColors.White;
        canvas.DrawPath(arrow, paint);
        canvas.Restore();
    }
}
