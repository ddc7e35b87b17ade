using SkiaSharp;

namespace Quenta.Highway;

/// <summary>
/// The stroke signs of sheet music: an open box for a downstroke, a wedge for an upstroke. Down means toward the floor, which is the
/// upper edge of a neck on the screen, because players look down on their own.
/// </summary>
internal static class StrokeSign
{
    /// <param name="x">The center of the sign.</param>
    /// <param name="y">The lower edge of the sign.</param>
    /// <param name="unit">An eighth of the sign's width.</param>
    public static void Paint(SKCanvas canvas, bool isDown, float x, float y, float unit, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true, StrokeWidth = 2 * unit, StrokeCap = SKStrokeCap.Round };
        if (isDown)
        {
            canvas.DrawLine(x - 4 * unit, y, x - 4 * unit, y - 6 * unit, paint);
            canvas.DrawLine(x + 4 * unit, y, x + 4 * unit, y - 6 * unit, paint);
            paint.StrokeWidth = 3 * unit;
            canvas.DrawLine(x - 4 * unit, y - 6 * unit, x + 4 * unit, y - 6 * unit, paint);
            return;
        }
        canvas.DrawLine(x - 4 * unit, y - 7 * unit, x, y, paint);
        canvas.DrawLine(x + 4 * unit, y - 7 * unit, x, y, paint);
    }
}
