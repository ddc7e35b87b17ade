using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A slider in the form of a ball on a string. The player can grab it anywhere on the string.</summary>
public class StringSlider : Slider
{
    private const float Ball = 24;
    private const float HeldBall = 30;

    public StringSlider()
    {
        Height = Look.SizeGrip;
        Inset = Ball / 2;
        FocusRadius = Look.RadiusRound;
    }

    private float BallX => Inset + Share * (Size.Width - 2 * Inset);

    /// <summary>The area of the ball.</summary>
    protected override SKRect FocusArea => SKRect.Inflate(new SKRect(BallX, Size.Height / 2, BallX, Size.Height / 2), HeldBall / 2 + 4, HeldBall / 2 + 4);

    protected override void Draw(SKCanvas canvas)
    {
        DrawString(canvas, Size, 0, BallX);
        DrawBall(canvas, BallX, Size.Height / 2, IsPressed);
    }

    /// <summary>A string at rest, highlighted between two points.</summary>
    private static void DrawString(SKCanvas canvas, SKSize size, float from, float to)
    {
        using var paint = new SKPaint { Color = Look.StringStill };
        canvas.DrawRect(SKRect.Create(0, (size.Height - Look.SizeString) / 2, size.Width, Look.SizeString), paint);
        paint.Color = Look.String;
        canvas.DrawRect(SKRect.Create(from, (size.Height - Look.SizeString) / 2, to - from, Look.SizeString), paint);
    }

    private static void DrawBall(SKCanvas canvas, float x, float y, bool isHeld)
    {
        var size = isHeld ? HeldBall : Ball;
        Quenta.Ui.Ball.White.Paint(canvas, SKRect.Create(x - size / 2, y - size / 2, size, size));
    }
}
