using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A light beam from a lamp above the middle of the page.</summary>
public sealed class StageLight(float strength) : SceneryLayer
{
    private const float Lamp = -120;
    private const float Reach = 430;

    protected override void Draw(SKCanvas canvas)
    {
        // The beam extends 27 degrees to both sides, with soft edges.
        using var beam = SKShader.CreateSweepGradient(new SKPoint(Size.Width / 2, Lamp),
            [At(0), At(.5f), At(1), At(1), At(.5f), At(0)], [0, 5.5f / 54, 12f / 54, 42f / 54, 48.5f / 54, 1], SKShaderTileMode.Clamp, 63, 117);
        using var fall = SKShader.CreateLinearGradient(default, new SKPoint(0, Reach), [SKColors.White, SKColors.Transparent], SKShaderTileMode.Clamp);
        using var light = SKShader.CreateCompose(beam, fall, SKBlendMode.DstIn);
        using var paint = new SKPaint { IsDither = true, Shader = light };
        canvas.DrawRect(0, 0, Size.Width, Reach, paint);

        SKColor At(float share) => Look.String.WithAlpha((byte)MathF.Round(255 * strength * share));
    }
}
