using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// What a view is painted on: a card, a panel, a key. Views that look the same share one. Shadows and gradients are the most
/// expensive part of a frame, so <see cref="KeptBackgrounds"/> keeps pictures of backgrounds that are used again.
/// </summary>
public abstract record Background
{
    /// <summary>How far shadows and glows extend beyond the area.</summary>
    public virtual float Reach => 0;

    /// <summary>Width at both ends that can't be stretched, such as the corner radius. All columns between them look the same.</summary>
    public virtual float Ends => float.PositiveInfinity;

    /// <summary>Expensive enough to keep as a picture. A plain color isn't.</summary>
    public virtual bool IsCostly => true;

    public void Paint(SKCanvas canvas, SKSize size) => Paint(canvas, SKRect.Create(size));

    public void Paint(SKCanvas canvas, SKRect area, float alpha = 1)
    {
        if (area.Width <= 0 || area.Height <= 0 || alpha <= 0) return;
        if (!IsCostly || !KeptBackgrounds.Paint(this, canvas, area, alpha)) Draw(canvas, area, alpha);
    }

    /// <summary>Paints the actual shapes and colors.</summary>
    protected internal abstract void Draw(SKCanvas canvas, SKRect area, float alpha);
}
