using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A ring that shows what a run has won: pale is what was there before, bright what came, and the ball stands at now.</summary>
public sealed class GainRing : Ring
{
    private const float BallRadius = 11;
    private static readonly SKMaskFilter Glow = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 10);

    public GainRing(float size, float thickness) : base(size, thickness) => Overflow = Look.SpaceSection;

    /// <summary>How far it had come before.</summary>
    public float Before { get; set => SetPainted(ref field, value); }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Thickness, StrokeCap = SKStrokeCap.Round, Color = Track };
        var circle = SKRect.Inflate(SKRect.Create(Size), -Thickness / 2, -Thickness / 2);
        canvas.DrawOval(circle, paint);
        Arc(Before, Value, Tone.WithAlpha(204), Glow);
        Arc(Before, Value, Tone, null);
        Arc(0, Before, Look.Blend(Tone, Look.SurfaceCard, .5f), null);

        var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
        new Surface(Look.LightCold) { Radius = Look.RadiusRound, Glow = Look.GlowNear(Look.LightCold) }.Paint(canvas, SKRect.Create(
            circle.MidX + circle.Width / 2 * sin - BallRadius, circle.MidY - circle.Width / 2 * cos - BallRadius, 2 * BallRadius, 2 * BallRadius));

        void Arc(float from, float to, SKColor tone, SKMaskFilter? blur)
        {
            if (to <= from) return;
            paint.Color = tone;
            paint.MaskFilter = blur;
            canvas.DrawArc(circle, 360 * from - 90, 360 * (to - from), false, paint);
        }
    }
}
