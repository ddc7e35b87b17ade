/*
 * Scales an image evenly until it covers the view, centres it, and leaves it to the clipping set
 * in the constructor to cut off the rest.
 */
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>Shows a picture that fills the view; the parts outside are cut off. ClipRadius rounds the corners.</summary>
public sealed class Picture : View
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private static readonly SKPaint SoftEdged = new() { IsAntialias = true };

    public Picture()
    {
        Clip = true;
        Overflow = 0;
    }

    public SKImage? Image
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            InvalidateLayout();
        }
    }

    /// <summary>
    /// The image is never asked to grow, only to shrink in proportion: 400 × 200 with a maxWidth of
    /// 100 gives 100 × 50.
    /// </summary>
    protected override SKSize MeasureContent(float maxWidth) =>
        Image is null ? default : new SKSize(Math.Min(maxWidth, Image.Width), Image.Height * Math.Min(1, maxWidth / Image.Width));

    protected override void Draw(SKCanvas canvas)
    {
        if (Image is null) return;
        // The larger ratio leaves no gap: 200 × 100 in a 100 × 100 view gets scale 1 and starts at
        // x = -50.
        var scale = Math.Max(Size.Width / Image.Width, Size.Height / Image.Height);
        float width = Image.Width * scale, height = Image.Height * scale;
        canvas.DrawImage(Image, SKRect.Create((Size.Width - width) / 2, (Size.Height - height) / 2, width, height), Smooth, SoftEdged);
    }
}
