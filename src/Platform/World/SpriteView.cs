using SkiaSharp;

namespace Quenta.Platform;

/// <summary>A view that is painted anew in every frame, mostly by copying <see cref="Sprite"/>s to whole pixels of the screen.</summary>
public abstract class SpriteView : View
{
    /// <summary>Size of a design pixel here.</summary>
    protected virtual float Zoom => 1;

    private protected virtual float Camera => 0;

    /// <summary>Pixels of the screen for a design pixel of what is painted here; for <see cref="Sprite.Prepare"/>.</summary>
    protected float PixelScale => (Stage?.PixelScale ?? 1) * Zoom;

    protected abstract void Draw(in WorldPen pen);

    protected sealed override void Draw(SKCanvas canvas)
    {
        var pixels = Stage?.PixelScale ?? 1;
        var matrix = canvas.TotalMatrix;
        canvas.Save();
        // Pictures are copied only where a pixel of theirs is one of the screen.
        if (Math.Abs(matrix.ScaleX - pixels) < .001f && matrix.SkewX == 0)
            canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(matrix.TransX), MathF.Round(matrix.TransY)));
        else
            canvas.Scale(1 / pixels);
        Draw(new WorldPen(canvas, new SKSize(Size.Width * pixels, Size.Height * pixels), pixels * Zoom * World.Unit, Camera));
        canvas.Restore();
    }
}
