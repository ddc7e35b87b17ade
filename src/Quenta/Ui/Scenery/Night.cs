using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// The background of every page: a night sky with a little stage light from above. It also blocks clicks on what it covers.
/// </summary>
public sealed class Night : View
{
    // Pages and covers share the last painted sky, because painting a new one would delay the first frame of every change.
    private static SKImage? _sky;

    public Night()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        Cached = TakesPointer = true;
    }

    /// <summary>Passes the press on, because the page may still need it.</summary>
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

    /// <summary>Fills a canvas with the part of the night that fits.</summary>
    /// <param name="canvas">The canvas to fill.</param>
    /// <param name="width">Width of the whole screen.</param>
    /// <param name="height">Height of the whole screen.</param>
    public static void Paint(SKCanvas canvas, float width, float height)
    {
        using var paint = new SKPaint { IsDither = true };
        paint.Shader = SKShader.CreateLinearGradient(default, new SKPoint(0, height), [Look.GroundSky, Look.GroundDeep], SKShaderTileMode.Clamp);
        canvas.DrawPaint(paint);
        paint.Shader.Dispose();

        // An oval light around the middle of the top edge.
        var oval = SKMatrix.CreateScaleTranslation(width * .6f, height * .5f, width / 2, 0);
        paint.Shader = SKShader.CreateRadialGradient(default, 1, [Look.GroundGlow, Look.GroundGlow.WithAlpha(0)], null, SKShaderTileMode.Clamp, oval);
        canvas.DrawPaint(paint);
        paint.Shader.Dispose();
    }
}
