using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// The ground of every page: a night sky into which a little stage light falls from above. What it covers can't be touched either.
/// </summary>
public sealed class Night : View
{
    // The last one painted: pages and covers share it, since a new one would hold up the first frame of every change.
    private static SKImage? _sky;

    public Night()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Cached = TakesPointer = true;
    }

    /// <summary>Its page may still want to know.</summary>
    protected override bool OnPointerDown(Pointer pointer) => false;

    protected override void Draw(SKCanvas canvas)
    {
        var scale = canvas.TotalMatrix.ScaleX;
        int width = (int)MathF.Ceiling(Size.Width * scale), height = (int)MathF.Ceiling(Size.Height * scale);
        if (width <= 0 || height <= 0) return;
        if (_sky?.Width != width || _sky.Height != height)
        {
            _sky?.Dispose();
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
            Paint(surface.Canvas, width, height);
            _sky = surface.Snapshot();
        }
        canvas.DrawImage(_sky, SKRect.Create(width / scale, height / scale), SKSamplingOptions.Default);
    }

    /// <summary>Fills a canvas with as much of the night as it has room for.</summary>
    /// <param name="canvas">Where to.</param>
    /// <param name="width">Of the whole screen.</param>
    /// <param name="height">Of the whole screen.</param>
    public static void Paint(SKCanvas canvas, float width, float height)
    {
        using var paint = new SKPaint { IsDither = true };
        paint.Shader = SKShader.CreateLinearGradient(default, new SKPoint(0, height), [Look.GroundSky, Look.GroundDeep], SKShaderTileMode.Clamp);
        canvas.DrawPaint(paint);
        paint.Shader.Dispose();

        // An oval of light round the middle of the upper edge.
        var oval = SKMatrix.CreateScaleTranslation(width * .6f, height * .5f, width / 2, 0);
        paint.Shader = SKShader.CreateRadialGradient(default, 1, [Look.GroundGlow, Look.GroundGlow.WithAlpha(0)], null, SKShaderTileMode.Clamp, oval);
        canvas.DrawPaint(paint);
        paint.Shader.Dispose();
    }
}
