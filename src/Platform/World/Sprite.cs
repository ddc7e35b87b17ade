using SkiaSharp;

namespace Quenta.Platform;

/// <summary>A picture that is painted once per window size, and then only copied.</summary>
/// <param name="area">What is painted, in design pixels around the point where the picture is placed.</param>
public sealed class Sprite(SKRect area, Action<SKCanvas> paint) : IDisposable
{
    private static readonly SKSamplingOptions Plain = new(SKFilterMode.Nearest);
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    [ThreadStatic]
    private static SKPaint? _faded;

    /// <summary>Set this if the picture covers its whole area: copying is several times faster.</summary>
    public bool IsOpaque { get; init; }

    private SKImage? _image;
    private SKPointI _corner;
    private float _scale;

    /// <summary>Paints the picture now, so that its first use doesn't delay a frame.</summary>
    public void Prepare(float scale)
    {
        if (_image is not null && _scale == scale) return;
        _image?.Dispose();
        _scale = scale;
        var pixels = SKRectI.Ceiling(new SKRect(area.Left * scale, area.Top * scale, area.Right * scale, area.Bottom * scale), outwards: true);
        _corner = pixels.Location;
        using var surface = SKSurface.Create(new SKImageInfo(Math.Max(1, pixels.Width), Math.Max(1, pixels.Height), SKImageInfo.PlatformColorType, IsOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        surface.Canvas.Translate(-pixels.Left, -pixels.Top);
        surface.Canvas.Scale(scale);
        paint(surface.Canvas);
        _image = surface.Snapshot();
    }

    /// <summary>Copies the picture to a point on the screen, rotated clockwise by degrees, with its height scaled.</summary>
    public void Draw(in WorldPen pen, float x, float y, float alpha = 1, float turn = 0, float height = 1)
    {
        if (alpha <= 0) return;
        Prepare(pen.Scale);
        SKPaint? fade = null;
        if (alpha < 1)
        {
            fade = _faded ??= new SKPaint();
            fade.Color = SKColors.White.WithAlpha((byte)MathF.Round(alpha * 255));
        }
        if (turn == 0 && height == 1)
        {
            pen.Canvas.DrawImage(_image, MathF.Round(x) + _corner.X, MathF.Round(y) + _corner.Y, Plain, fade);
            return;
        }
        pen.Canvas.Save();
        pen.Canvas.Translate(x, y);
        pen.Canvas.RotateDegrees(turn);
        pen.Canvas.Scale(1, height);
        pen.Canvas.DrawImage(_image, _corner.X, _corner.Y, Smooth, fade);
        pen.Canvas.Restore();
    }

    public void Dispose()
    {
        _image?.Dispose();
        _image = null;
    }
}
