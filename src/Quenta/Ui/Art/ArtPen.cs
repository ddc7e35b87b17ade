using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// Paints the pictures of the interface. A picture is 100 units high and <see cref="Wide"/> units wide. Everything is positioned
/// from its middle, so a wider picture shows more of the same scene.
/// </summary>
public sealed class ArtPen : IDisposable
{
    private readonly SKCanvas _canvas;
    private readonly int _saved;
    private readonly SKPaint _paint = new() { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
    private readonly List<SKShader> _shaders = [];

    public ArtPen(SKCanvas canvas, SKSize size)
    {
        _canvas = canvas;
        _saved = canvas.Save();
        canvas.Scale(size.Height / 100);
        Wide = size.Width / size.Height * 100;
    }

    public double Wide { get; }

    public double Middle => Wide / 2;

    public Ink Flat(Tone tone, double alpha = 1) => new(tone.WithAlpha(alpha), null);

    /// <summary>A gradient between two heights.</summary>
    public Ink Down(double top, double bottom, Tone from, Tone to, double fromAlpha = 1, double toAlpha = 1) =>
        Keep(SKShader.CreateLinearGradient(new SKPoint(0, (float)top), new SKPoint(0, (float)bottom),
            [from.WithAlpha(fromAlpha), to.WithAlpha(toAlpha)], SKShaderTileMode.Clamp));

    public Ink Glow(double x, double y, double radius, Tone tone, double alpha) =>
        Keep(SKShader.CreateRadialGradient(Point(x, y), (float)radius,
            [tone.WithAlpha(alpha), tone.WithAlpha(alpha * .36), tone.WithAlpha(0)], [0, .45f, 1], SKShaderTileMode.Clamp));

    public void Polygon(IEnumerable<SKPoint> points, Ink ink)
    {
        using var path = Path(points, close: true);
        Use(ink, SKPaintStyle.Fill);
        _canvas.DrawPath(path, _paint);
    }

    public void Disc(double x, double y, double radius, Ink ink)
    {
        Use(ink, SKPaintStyle.Fill);
        _canvas.DrawCircle(Point(x, y), (float)radius, _paint);
    }

    public void Line(IEnumerable<SKPoint> points, double width, Ink ink)
    {
        using var path = Path(points, close: false);
        Use(ink, SKPaintStyle.Stroke);
        _paint.StrokeWidth = (float)width;
        _canvas.DrawPath(path, _paint);
    }

    /// <summary>Fills everything below an edge. The function returns the edge's height by the distance from the middle.</summary>
    public void Layer(Func<double, double> edge, Ink ink, Ink? rim = null)
    {
        var points = new List<SKPoint> { Point(-1, 101) };
        for (var x = -1.0; x <= Wide + 1; x += .5) points.Add(Point(x, edge(x - Middle)));
        points.Add(Point(Wide + 1, 101));
        Polygon(points, ink);
        if (rim is { } line) Line(points[1..^1], .5, line);
    }

    /// <summary>A glowing full moon. Every picture has one.</summary>
    public void Moon(Tones tones, double x, double y, double radius)
    {
        Disc(x, y, radius * 4.2, Glow(x, y, radius * 4.2, tones.Light, .5));
        Disc(x, y, radius, Down(y - radius, y + radius, tones.Light, tones.Light.Mix(tones.Low, .35)));
    }

    public void Sky(Tones tones, ArtRandom random)
    {
        Polygon([Point(0, 0), Point(Wide, 0), Point(Wide, 100), Point(0, 100)], Down(0, 92, tones.High, tones.Low));
        for (var i = 0; i < 26; i++)
        {
            double x = Middle + random.Next(-150, 150), y = random.Next(3, 50), size = random.Next(.25, .7);
            Disc(x, y, size, Flat(tones.Light, .75 - y / 90));
        }
    }

    /// <summary>A vibrating string, <paramref name="height"/> up and down; <paramref name="phase"/> returns the angle at an x.</summary>
    public void Swing(double y, double height, Func<double, double> phase, Ink fill, Ink upper, Ink lower, double line = .8)
    {
        List<SKPoint> up = [], down = [];
        for (var x = -1.0; x <= Wide + 1; x += .5)
        {
            var swing = height * Math.Sin(phase(x));
            up.Add(Point(x, y - swing));
            down.Add(Point(x, y + swing));
        }
        Polygon([.. up, .. Enumerable.Reverse(down)], fill);
        Line(up, line, upper);
        Line(down, line, lower);
    }

    public static SKPoint Point(double x, double y) => new((float)x, (float)y);

    public void Dispose()
    {
        _canvas.RestoreToCount(_saved);
        _paint.Dispose();
        foreach (var shader in _shaders) shader.Dispose();
    }

    private static SKPath Path(IEnumerable<SKPoint> points, bool close)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(points.ToArray(), close);
        return builder.Detach();
    }

    private Ink Keep(SKShader shader)
    {
        _shaders.Add(shader);
        return new Ink(SKColors.Black, shader);
    }

    private void Use(Ink ink, SKPaintStyle style)
    {
        _paint.Color = ink.Color;
        _paint.Shader = ink.Shader;
        _paint.Style = style;
    }
}

/// <summary>What an <see cref="ArtPen"/> paints with: a color or a gradient.</summary>
public readonly record struct Ink(SKColor Color, SKShader? Shader);
