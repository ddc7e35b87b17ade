using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A picture that is painted once, in the coordinates of a page of 1280 x 720.</summary>
internal abstract class DrawnPicture : SceneryLayer
{
    protected DrawnPicture() => Cached = true;

    protected sealed override void Draw(SKCanvas canvas)
    {
        canvas.Translate(Beyond, Extra / 2);
        using var pen = new PicturePen(canvas);
        Paint(pen);
    }

    protected abstract void Paint(PicturePen pen);
}
