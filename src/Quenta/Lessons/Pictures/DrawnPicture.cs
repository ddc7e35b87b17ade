using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A picture that is painted once, in the coordinates of a page of 1280 x 720.</summary>
internal abstract class DrawnPicture : SceneryLayer
{
    /// <summary>Arms that come from below fade out between these heights, above the row of pages.</summary>
    private const float FadeFrom = 600, FadeTo = 648;

    protected DrawnPicture() => Cached = true;

    protected sealed override void Draw(SKCanvas canvas)
    {
        canvas.SaveLayer();
        canvas.Translate(Beyond, Extra / 2);
        canvas.Save();
        using (var pen = new PicturePen(canvas)) Paint(pen);
        canvas.Restore();
        using var fade = SKShader.CreateLinearGradient(new SKPoint(0, FadeFrom), new SKPoint(0, FadeTo), [SKColors.Black, SKColors.Transparent], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
        canvas.DrawPaint(paint);
        canvas.Restore();
    }

    protected abstract void Paint(PicturePen pen);
}
