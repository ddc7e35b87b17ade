using SkiaSharp;

namespace Quenta.Platform;

/// <summary>A view that is painted again in every frame, mostly by copying <see cref="Sprite"/>s to whole screen pixels.</summary>
public abstract class SpriteView : View
{
    /// <summary>Scale of design pixels in this view.</summary>
    protected virtual float Zoom => 1;

    private protected virtual float Camera => 0;

    /// <summary>Screen pixels per design pixel in this view; for <see cref="Sprite.Prepare"/>.</summary>
    protected float PixelScale => (Stage?.PixelScale ?? 1) * Zoom;

    protected abstract void Draw(in WorldPen pen);

    protected sealed override void Draw(SKCanvas canvas)
    {
        var pixels = Stage?.PixelScale ?? 1;
        var matrix = canvas.TotalMatrix;
        canvas.Save();
        // Pictures can be copied only if their pixels match those of the screen.
        if (Math.Abs(matrix.ScaleX - pixels) < .001f && matrix.SkewX == 0)
            canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(matrix.TransX), MathF.Round(matrix.TransY)));
        else
            canvas.Scale(1 / pixels);
        Draw(new WorldPen(canvas, new SKSize(Size.Width * pixels, Size.Height * pixels), pixels * Zoom * World.Unit, Camera));
        canvas.Restore();
    }
}
