using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Marks the current moment, or the player. Nothing else in the interface is a white ball.</summary>
public sealed class Ball : View
{
    internal static readonly Surface White = new(Look.LightCold) { Radius = Look.RadiusRound, Glow = Look.GlowNear(Look.LightCold) };

    // Static, because the game paints a ball in every frame.
    private static readonly SKPaint Light = new() { IsAntialias = true, Color = Look.LightCold.WithAlpha(179), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4) };
    private static readonly SKPaint Core = new() { IsAntialias = true, Color = Look.LightCold };

    public Ball(float size = Look.SizeBall) => Width = Height = size;

    /// <summary>Paints a glowing ball, for the place where the player should look.</summary>
    internal static void PaintShining(SKCanvas canvas, float x, float y, float radius)
    {
        canvas.DrawCircle(x, y, radius * 1.5f, Light);
        canvas.DrawCircle(x, y, radius, Core);
    }

    protected override void Draw(SKCanvas canvas) => White.Paint(canvas, Size);
}
