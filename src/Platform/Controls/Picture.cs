using SkiaSharp;

namespace Quenta.Platform;

/// <summary>How a picture of another shape fills its view.</summary>
public enum PictureFit
{
    /// <summary>Covers the view; what stands over is cut off.</summary>
    Cover,

    /// <summary>Shows all of the picture.</summary>
    Contain,

    /// <summary>Stretched to the view's shape.</summary>
    Stretch,
}

/// <summary>Shows a picture, or a part of it that grows with something. Clip and ClipRadius give it round corners.</summary>
public class Picture : View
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

    public PictureFit Fit { get; set; }

    /// <summary>How much of the picture is there, from 0 to 1.</summary>
    public float Filled
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            Repaint();
        }
    } = 1;

    /// <summary>It fills clockwise from the top, as a ring does; else from left to right.</summary>
    public bool FillsRound { get; set; }

    protected override SKSize MeasureContent(float maxWidth) =>
        Image is null ? default : new SKSize(Math.Min(maxWidth, Image.Width), Image.Height * Math.Min(1, maxWidth / Image.Width));

    protected override void Draw(SKCanvas canvas)
    {
        if (Image is null || Filled <= 0) return;
        var saved = canvas.Save();
        if (Filled < 1 && FillsRound)
        {
            using var path = new SKPathBuilder();
            var circle = SKRect.Inflate(SKRect.Create(Size), Size.Width, Size.Height);
            path.MoveTo(circle.MidX, circle.MidY);
            path.ArcTo(circle, -90, 360 * Filled, false);
            using var slice = path.Detach();
            canvas.ClipPath(slice, antialias: true);
        }
        else if (Filled < 1) canvas.ClipRect(SKRect.Create(Size.Width * Filled, Size.Height));
        float across = Size.Width / Image.Width, down = Size.Height / Image.Height;
        var scale = Fit == PictureFit.Cover ? Math.Max(across, down) : Math.Min(across, down);
        float width = Fit == PictureFit.Stretch ? Size.Width : Image.Width * scale, height = Fit == PictureFit.Stretch ? Size.Height : Image.Height * scale;
        canvas.DrawImage(Image, SKRect.Create((Size.Width - width) / 2, (Size.Height - height) / 2, width, height), Smooth, SoftEdged);
        canvas.RestoreToCount(saved);
    }
}
