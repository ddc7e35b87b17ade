using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A soft light around a point of the page.</summary>
public sealed class Halo(float x, float y, float radius, SKColor tone, float strength) : SceneryLayer
{
    protected override void Draw(SKCanvas canvas)
    {
        using var light = Light(new SKPoint(Beyond + x, y + Extra / 2), radius, tone, strength);
        using var paint = new SKPaint { IsDither = true, Shader = light };
        canvas.DrawRect(SKRect.Create(Beyond + x - radius, y + Extra / 2 - radius, 2 * radius, 2 * radius), paint);
    }

    /// <summary>Gets weaker quickly at first, and ends at the radius.</summary>
    public static SKShader Light(SKPoint middle, float radius, SKColor tone, float strength)
    {
        return SKShader.CreateRadialGradient(middle, radius, [At(1), At(.3f), At(.08f), At(0)], [0, .35f, .65f, 1], SKShaderTileMode.Clamp);

        SKColor At(float share) => tone.WithAlpha((byte)MathF.Round(255 * strength * share));
    }
}
