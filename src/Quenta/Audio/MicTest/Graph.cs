/*
 * Turns values from 0 to 1 into pixel heights through Up, for curves and boxes that share one
 * paint, so each drawing method sets its color first.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>Draws curves and marks. 0 is at the bottom, 1 at the top.</summary>
internal abstract class Graph : View
{
    protected static readonly TextPen Pen = new(Look.TypeCaption);

    private readonly SKPaint _paint = new() { IsAntialias = true, StrokeWidth = Look.SizeLine };
    private SKPoint[] _points = [];

    protected Graph()
    {
        Background = Surface.Card;
        Clip = true;
        ClipRadius = Look.RadiusCard;
    }

    /// <summary>
    /// Needs at least two points, because the width is divided by count - 1.
    /// </summary>
    protected void Line(SKCanvas canvas, int count, Func<int, double> value, SKColor color)
    {
        // DrawPoints takes the whole array, so its length must equal count.
        if (_points.Length != count) _points = new SKPoint[count];
        for (var i = 0; i < count; i++) _points[i] = new SKPoint(i * Size.Width / (count - 1), Up(value(i)));
        _paint.Color = color;
        canvas.DrawPoints(SKPointMode.Polygon, _points, _paint);
    }

    protected void Box(SKCanvas canvas, float x, float width, double foot, double top, SKColor color)
    {
        _paint.Color = color;
        canvas.DrawRect(SKRect.Create(x, Up(top), width, Up(foot) - Up(top)), _paint);
    }

    /// <summary>
    /// Canvas y grows downward, so .75 at height 200 gives 50. NaN and both infinities land at the
    /// bottom.
    /// </summary>
    protected float Up(double value) => (float)(Size.Height * (1 - Math.Clamp(double.IsFinite(value) ? value : 0, 0, 1)));
}
