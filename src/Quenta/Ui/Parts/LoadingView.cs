/*
 * Paints a ring and a ball on it whose position follows from the frame time alone, so no progress
 * is stored between frames.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A ball that circles in a ring while something loads. Hidden until it is activated.</summary>
public sealed class LoadingView : View
{
    private const float SecondsForRound = 1.2f;
    private const float Thickness = 4;
    private const float BallSize = 10;

    public LoadingView(float size = Look.SizeControl)
    {
        Width = Height = size;
        Active = false;
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Thickness, Color = Look.StringStill };
        // Half a ball less than the view's half width, so that the ball stays inside the view.
        float middle = Size.Width / 2, radius = middle - BallSize / 2;
        canvas.DrawCircle(middle, middle, radius, paint);
        // The remainder is the part of the round done: .25 gives sin 1 and cos 0, the rightmost
        // point.
        var (sin, cos) = MathF.SinCos((float)(FrameTime.Now / SecondsForRound % 1) * MathF.Tau);
        Ball.White.Paint(canvas, SKRect.Create(middle + radius * sin - BallSize / 2, middle - radius * cos - BallSize / 2, BallSize, BallSize));
    }
}
