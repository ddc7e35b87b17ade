using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// What a view stands on: a card, a panel, a key. Shared by all views that look the same. Shadows and gradients are what
/// costs most of a frame, so what is seen again is painted from a picture: see <see cref="KeptBackgrounds"/>.
/// </summary>
public abstract record Background
{
    /// <summary>How far shadows and glows reach beyond the area.</summary>
    public virtual float Reach => 0;

    /// <summary>Width at both ends that can't be stretched, such as the corner radius. Between them every column looks the same.</summary>
    public virtual float Ends => float.PositiveInfinity;

    /// <summary>Dear enough to be kept as a picture. A plain color isn't.</summary>
    public virtual bool IsCostly => true;

    public void Paint(SKCanvas canvas, SKSize size) => Paint(canvas, SKRect.Create(size));

    public void Paint(SKCanvas canvas, SKRect area, float alpha = 1)
    {
        if (area.Width <= 0 || area.Height <= 0 || alpha <= 0) return;
        if (!IsCostly || !KeptBackgrounds.Paint(this, canvas, area, alpha)) Draw(canvas, area, alpha);
    }

    /// <summary>Paints it with shapes and colors.</summary>
    protected internal abstract void Draw(SKCanvas canvas, SKRect area, float alpha);
}
