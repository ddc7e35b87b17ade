using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Now, or you. Nothing else in the interface is a white ball.</summary>
public sealed class Ball : View
{
    internal static readonly Surface White = new(Look.LightCold) { Radius = Look.RadiusRound, Glow = Look.GlowNear(Look.LightCold) };

    public Ball(float size = Look.SizeBall) => Width = Height = size;

    protected override void Draw(SKCanvas canvas) => White.Paint(canvas, Size);
}
