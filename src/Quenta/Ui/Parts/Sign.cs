using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>The program's logo: a note whose tail forms a ring. Everything scales with the width.</summary>
public sealed class Sign : View
{
    public Sign(float width)
    {
        Width = Height = width;
        Cached = true;
        // While it moves, the note extends past the ring.
        Overflow = width * .1f;
    }

    /// <summary>How far the note has moved around the ring, from 0 to 1.</summary>
    public float Turn
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    } = 1;

    protected override void Draw(SKCanvas canvas)
    {
        float wide = Size.Width, half = wide / 2, thick = half * .29f;
        SKColor Faded(float alpha) => Look.String.WithAlpha((byte)MathF.Round(255 * alpha));

        // The tail starts behind the head and gets brighter along the ring. Sweep gradients begin at the right.
        using var tail = SKShader.CreateSweepGradient(new SKPoint(half, half),
            [Faded(0), Faded(0), Faded(.34f), Look.String, Look.PlayLineCore, Look.PlayLineCore], [0, .06f, .30f, .72f, .97f, 1],
            SKShaderTileMode.Clamp, 0, 360, SKMatrix.CreateRotationDegrees(45, half, half));
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = thick, Shader = tail };
        canvas.RotateDegrees(360 * (Turn - 1), half, half);
        canvas.DrawArc(SKRect.Inflate(SKRect.Create(wide, wide), -thick / 2, -thick / 2), 45 + 360 * (1 - Turn), 360 * Turn, false, paint);

        canvas.Translate(half, half);
        canvas.RotateDegrees(-45);
        canvas.Translate(0, wide * .423f);
        paint.Shader = null;
        paint.IsStroke = false;
        paint.Color = Look.LightCold;
        canvas.DrawRoundRect(-wide * .115f, -wide * .1625f, wide * .23f, wide * .325f, wide * .08f, wide * .08f, paint);
    }
}
