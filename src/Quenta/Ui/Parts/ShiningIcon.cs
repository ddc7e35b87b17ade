/*
 * Paints an icon as stacked layers over one outline. Draw scales the canvas from the view's width
 * to the icon's own box, so that Shine can work in box units, and then restores it. Shine draws a
 * blurred glow, the solid tone and a pale fall of light, and with HasHeart also a smaller golden
 * copy.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A large glowing icon for something that the player has won.</summary>
public sealed class ShiningIcon : View
{
    private const float Sigma = 18;
    private const float Hollow = .68f;

    private readonly SKPath _shape;
    private readonly SKColor _tone;

    public ShiningIcon(Icon icon, SKColor tone)
    {
        Width = Height = Look.SizeNoticePicture;
        Overflow = Sigma * 3;
        Cached = true;
        _shape = icon.Path;
        _tone = tone;
    }

    /// <summary>Fills the hollow part of the icon with gold, for a flame.</summary>
    public bool HasHeart { get; init; }

    protected override void Draw(SKCanvas canvas)
    {
        var saved = canvas.Save();
        canvas.Scale(Size.Width / Icon.Box);
        Shine(canvas);
        canvas.RestoreToCount(saved);
    }

    private void Shine(SKCanvas canvas)
    {
        using var outline = HasHeart ? WithoutHollow() : new SKPath(_shape);
        using var paint = new SKPaint { IsAntialias = true, Color = _tone.WithAlpha(179) };
        using (var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Sigma))
        {
            paint.MaskFilter = blur;
            canvas.DrawPath(outline, paint);
            paint.MaskFilter = null;
        }
        paint.Color = _tone;
        canvas.DrawPath(outline, paint);

        var area = outline.Bounds;
        using var pale = SKShader.CreateLinearGradient(new SKPoint(0, area.Top), new SKPoint(0, area.Top + .7f * area.Height), [Look.LightCold.WithAlpha(115), Look.LightCold.WithAlpha(0)], SKShaderTileMode.Clamp);
        paint.Shader = pale;
        canvas.DrawPath(outline, paint);
        // The heart is the outer outline again, shrunk and moved in box units: the point (128,
        // 128) lands at about (128, 149). Draw's restore undoes both changes.
        if (!HasHeart) return;
        paint.Shader = null;
        paint.Color = Look.Gold;
        canvas.Translate(41, 62);
        canvas.Scale(Hollow);
        canvas.DrawPath(outline, paint);
    }

    /// <summary>
    /// Keeps the first contour by cutting the path data before its second "M". The icon therefore
    /// needs at least two contours; with one, IndexOf gives -1 and the range throws.
    /// </summary>
    private SKPath WithoutHollow()
    {
        var data = _shape.ToSvgPathData();
        return SKPath.ParseSvgPathData(data[..data.IndexOf('M', 1)]);
    }
}
