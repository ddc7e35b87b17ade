using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// Pictures of backgrounds in screen pixels. One picture serves all widths, because its middle is stretched. A background is
/// painted directly the first time, so that animated colors and sizes leave no pictures behind.
/// </summary>
internal static class KeptBackgrounds
{
    /// <summary>Limits for the number of backgrounds, and for the bytes of all pictures. A large window needs no more.</summary>
    private const int Most = 500;
    private const long Largest = 48 << 20;

    private readonly record struct Key(Background Background, float Scale, int Width, int Height);

    private static readonly SKPaint Opacity = new();

    [ThreadStatic]
    private static Dictionary<Key, SKImage?>? _pictures;

    [ThreadStatic]
    private static long _bytes;

    /// <summary>False if there is no picture that fits.</summary>
    public static bool Paint(Background background, SKCanvas canvas, SKRect area, float alpha)
    {
        var matrix = canvas.TotalMatrix;
        var scale = matrix.ScaleX;
        if (scale <= 0 || matrix.ScaleY != scale || matrix.SkewX != 0 || matrix.SkewY != 0) return false;

        int width = (int)MathF.Round(area.Width * scale), height = (int)MathF.Round(area.Height * scale);
        if (width <= 0 || height <= 0) return false;
        var reach = (int)MathF.Ceiling(background.Reach * scale);
        var ends = background.Ends * scale + reach;
        // If there is room between the ends, one column there is enough for all widths.
        var stretches = 2 * ends + 1 < width;
        var kept = stretches ? 2 * (int)MathF.Ceiling(ends) + 1 : width;

        var pictures = _pictures ??= [];
        var key = new Key(background, scale, kept, height);
        if (!pictures.TryGetValue(key, out var picture))
        {
            if (pictures.Count >= Most) MakeRoom(pictures);
            pictures[key] = null;
            return false;
        }
        if (picture is null)
        {
            if (_bytes > Largest) Clear(pictures);
            picture = pictures[key] = Take(background, scale, kept, height, reach);
            _bytes += picture.Info.BytesSize64;
        }

        Opacity.Color = SKColors.Black.WithAlpha((byte)MathF.Round(255 * Math.Min(alpha, 1)));
        var left = MathF.Round(matrix.TransX + area.Left * scale) - reach;
        var top = MathF.Round(matrix.TransY + area.Top * scale) - reach;
        canvas.SetMatrix(SKMatrix.CreateTranslation(left, top));
        if (!stretches) canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default, Opacity);
        else
        {
            var middle = picture.Width / 2;
            canvas.DrawImageNinePatch(picture, new SKRectI(middle, 0, middle + 1, picture.Height),
                SKRect.Create(width + 2 * reach, picture.Height), SKFilterMode.Nearest, Opacity);
        }
        canvas.SetMatrix(matrix);
        return true;
    }

    private static SKImage Take(Background background, float scale, int width, int height, int reach)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width + 2 * reach, height + 2 * reach));
        surface.Canvas.Translate(reach, reach);
        surface.Canvas.Scale(scale);
        background.Draw(surface.Canvas, SKRect.Create(width / scale, height / scale), 1);
        return surface.Snapshot();
    }

    /// <summary>Backgrounds seen only once go first: animated sizes leave many of these.</summary>
    private static void MakeRoom(Dictionary<Key, SKImage?> pictures)
    {
        foreach (var (key, picture) in pictures)
            if (picture is null) pictures.Remove(key);
        if (pictures.Count < Most / 2) return;
        Clear(pictures);
    }

    private static void Clear(Dictionary<Key, SKImage?> pictures)
    {
        foreach (var picture in pictures.Values) picture?.Dispose();
        pictures.Clear();
        _bytes = 0;
    }
}
