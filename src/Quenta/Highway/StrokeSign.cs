using SkiaSharp;

namespace Quenta.Highway;

/// <summary>
/// The signs for strokes that players know from sheets: an open box for the one down, a wedge for the one up. Down is towards
/// the floor, which is the upper edge of a neck on the screen: the player looks down on his own.
/// </summary>
internal static class StrokeSign
{
    /// <param name="x">Its middle.</param>
    /// <param name="y">Its foot.</param>
    /// <param name="unit">Its width is eight of them.</param>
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
