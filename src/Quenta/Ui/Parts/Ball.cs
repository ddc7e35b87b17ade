using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Now, or you. Nothing else in the interface is a white ball.</summary>
public sealed class Ball : View
{
    internal static readonly Surface White = new(Look.LightCold) { Radius = Look.RadiusRound, Glow = Look.GlowNear(Look.LightCold) };

    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);

    public Ball(float size = Look.SizeBall) => Width = Height = size;

    /// <summary>Paints the ball in a light of its own, for where it leads the eye.</summary>
    internal static void PaintShining(SKCanvas canvas, float x, float y, float radius)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Look.LightCold.WithAlpha((byte)179), MaskFilter = Near };
        canvas.DrawCircle(x, y, radius * 1.5f, paint);
        paint.MaskFilter = null;
        paint.Color = Look.LightCold;
        canvas.DrawCircle(x, y, radius, paint);
    }

    protected override void Draw(SKCanvas canvas) => White.Paint(canvas, Size);
}
