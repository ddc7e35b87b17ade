using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A ring that shows the progress made in a run: the old part is pale, the new one bright, and the ball marks the current value.</summary>
public sealed class GainRing : Ring
{
    private const float BallRadius = 11;
    private const float Cut = 5;
    private static readonly SKMaskFilter Glow = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 10);

    public GainRing(float size, float thickness) : base(size, thickness) => Overflow = Look.SpaceSection;

    /// <summary>The value before the run.</summary>
    public float Before { get; set => SetPainted(ref field, value); }

    /// <summary>The best value ever, if it is higher than the current one.</summary>
    public float Best { get; set; }

    /// <summary>Divides the ring into this many parts, one per task.</summary>
    public int Parts { get; set; } = 1;

    protected override void Draw(SKCanvas canvas)
    {
        var saved = Parts > 1 ? canvas.SaveLayer() : canvas.Save();
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Thickness, StrokeCap = SKStrokeCap.Round, Color = Look.SurfaceWell };
        var circle = SKRect.Inflate(SKRect.Create(Size), -Thickness / 2, -Thickness / 2);
        canvas.DrawOval(circle, paint);
        var pale = Look.Blend(Tone, Look.SurfaceCard, .5f);
        Arc(Value, Best, pale, null);
        Arc(Before, Value, Tone.WithAlpha(204), Glow);
        Arc(Before, Value, Tone, null);
        Arc(0, Before, pale, null);
        if (Parts > 1) CutApart();
        canvas.RestoreToCount(saved);

        var (sin, cos) = MathF.SinCos(Value * MathF.Tau);
        Ball.PaintShining(canvas, circle.MidX + circle.Width / 2 * sin, circle.MidY - circle.Width / 2 * cos, BallRadius);

        void Arc(float from, float to, SKColor tone, SKMaskFilter? blur)
        {
            if (to <= from) return;
            paint.Color = tone;
            paint.MaskFilter = blur;
            canvas.DrawArc(circle, 360 * from - 90, 360 * (to - from), false, paint);
        }

        void CutApart()
        {
            paint.BlendMode = SKBlendMode.Clear;
            paint.MaskFilter = null;
            paint.StrokeCap = SKStrokeCap.Butt;
            paint.StrokeWidth = Cut;
            for (var part = 0; part < Parts; part++)
            {
                var (x, y) = MathF.SinCos(part * MathF.Tau / Parts);
                var inside = circle.Width / 2 - Thickness;
                var outside = circle.Width / 2 + Thickness;
                canvas.DrawLine(circle.MidX + x * inside, circle.MidY - y * inside, circle.MidX + x * outside, circle.MidY - y * outside, paint);
            }
        }
    }
}
