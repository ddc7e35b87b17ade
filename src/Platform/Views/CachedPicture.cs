using SkiaSharp;

namespace Quenta.Platform;

/// <summary>A picture of a view as it was last painted, in screen pixels.</summary>
internal sealed class CachedPicture(Action<SKCanvas> paint) : IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKPaint Opacity = new();

    private SKImage? _image;
    private float _scale;
    private SKMatrix _before;

    /// <summary>Makes the next use paint it again.</summary>
    public void Drop()
    {
        _image?.Dispose();
        _image = null;
    }

    public void Dispose() => Drop();

    public void Paint(SKCanvas canvas, SKRect reach, float alpha)
    {
        var matrix = canvas.TotalMatrix;
        var scale = MathF.Sqrt(matrix.ScaleX * matrix.ScaleX + matrix.SkewY * matrix.SkewY);
        // While a view grows or shrinks, its picture is stretched; at rest it is painted again, sharp.
        var isResting = matrix.ScaleX == _before.ScaleX && matrix.SkewY == _before.SkewY;
        if (_image is null || scale > 1.5f * _scale || (isResting && Math.Abs(scale - _scale) > .002f * scale)) Take(reach, scale);

        var left = matrix.TransX + reach.Left * scale;
        var top = matrix.TransY + reach.Top * scale;
        var drifts = Math.Max(Math.Abs(matrix.TransX - _before.TransX), Math.Abs(matrix.TransY - _before.TransY)) is > 0 and < 1;
        _before = matrix;
        Opacity.Color = SKColors.Black.WithAlpha((byte)MathF.Round(alpha * 255));
        if (scale == _scale && matrix.SkewX == 0 && matrix.SkewY == 0 && matrix.ScaleX > 0 && !drifts)
        {
            // Whole screen pixels keep it sharp. A slowly moving view would jitter that way, so it isn't rounded.
            canvas.SetMatrix(SKMatrix.CreateTranslation(MathF.Round(left), MathF.Round(top)));
            canvas.DrawImage(_image, 0, 0, SKSamplingOptions.Default, Opacity);
            canvas.SetMatrix(matrix);
        }
        else canvas.DrawImage(_image, SKRect.Create(reach.Left, reach.Top, _image!.Width / _scale, _image.Height / _scale), Smooth, Opacity);
    }

    private void Take(SKRect reach, float scale)
    {
        Drop();
        _scale = Math.Max(scale, .01f);
        var info = new SKImageInfo(Math.Max(1, (int)MathF.Ceiling(reach.Width * _scale)), Math.Max(1, (int)MathF.Ceiling(reach.Height * _scale)));
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(_scale);
        surface.Canvas.Translate(-reach.Left, -reach.Top);
        paint(surface.Canvas);
        _image = surface.Snapshot();
    }
}
