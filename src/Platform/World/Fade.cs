using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// A large area that fades from one color to another. Computing the gradient for every pixel would take longer than the rest of the
/// frame, so a narrow strip is painted once per length and repeated.
/// </summary>
public sealed class Fade(SKColor from, SKColor to, bool isDown) : IDisposable
{
    // Lengths are rounded to this; nobody sees the difference.
    private const int Step = 4;

    private const int Breadth = 64;

    private static readonly SKSamplingOptions Plain = new(SKFilterMode.Nearest);

    private readonly Dictionary<int, SKImage> _strips = [];

    public void Draw(SKCanvas canvas, SKRect area)
    {
        var length = (int)MathF.Round((isDown ? area.Height : area.Width) / Step) * Step;
        if (length <= 0 || area.Width <= 0 || area.Height <= 0) return;
        if (!_strips.TryGetValue(length, out var strip)) _strips[length] = strip = PaintStrip(length);
        canvas.Save();
        canvas.ClipRect(area);
        for (var i = 0; i * Breadth < (isDown ? area.Width : area.Height); i++)
            canvas.DrawImage(strip, MathF.Round(area.Left) + (isDown ? i * Breadth : 0), MathF.Round(area.Top) + (isDown ? 0 : i * Breadth), Plain);
        canvas.Restore();
    }

    public void Dispose()
    {
        foreach (var strip in _strips.Values) strip.Dispose();
        _strips.Clear();
    }

    private SKImage PaintStrip(int length)
    {
        using var surface = SKSurface.Create(new SKImageInfo(isDown ? Breadth : length, isDown ? length : Breadth));
        using var gradient = SKShader.CreateLinearGradient(default, isDown ? new SKPoint(0, length) : new SKPoint(length, 0), [from, to], SKShaderTileMode.Clamp);
        // A dark gradient has few shades, which would be visible as stripes.
        using var paint = new SKPaint { IsDither = true, Shader = gradient };
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }
}
