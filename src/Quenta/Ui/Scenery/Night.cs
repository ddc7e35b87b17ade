using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>The ground of every page: a night sky into which a little stage light falls from above.</summary>
public sealed class Night : View
{
    public Night()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Cached = true;
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsDither = true };
        paint.Shader = SKShader.CreateLinearGradient(default, new SKPoint(0, Size.Height), [Look.GroundSky, Look.GroundDeep], SKShaderTileMode.Clamp);
        canvas.DrawPaint(paint);
        paint.Shader.Dispose();

        // An oval of light round the middle of the upper edge.
        var oval = SKMatrix.CreateScaleTranslation(Size.Width * .6f, Size.Height * .5f, Size.Width / 2, 0);
        paint.Shader = SKShader.CreateRadialGradient(default, 1, [Look.GroundGlow, Look.GroundGlow.WithAlpha(0)], null, SKShaderTileMode.Clamp, oval);
        canvas.DrawPaint(paint);
        paint.Shader.Dispose();
    }
}
