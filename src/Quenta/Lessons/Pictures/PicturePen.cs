/*
 * Draws shapes, glows, lines and arrows on a canvas that stays the caller's to dispose, with a
 * single paint for everything but text. Each drawing method sets the color it needs and takes back
 * any shader, blur or stroke setting before it returns, so the next call starts with a plain fill.
 * A new method must do the same, or its settings leak into later shapes. Limb builds on Shine and
 * Fill, and Arrow on Line.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>Paints the elements of the lessons' pictures: limbs, shapes with a color gradient, light and arrows.</summary>
internal sealed class PicturePen(SKCanvas canvas) : IDisposable
{
    private const float LightBlur = 16;

    private static readonly SKMaskFilter Soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, LightBlur);
    private static readonly TextPen Number = new(Look.TypeTitle with { WordSpacing = 0 });

    private readonly SKPaint _paint = new() { IsAntialias = true, IsDither = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };

    public SKCanvas Canvas => canvas;

    public void Dispose() => _paint.Dispose();

    public void Fill(SKPath shape, SKColor top, SKColor foot)
    {
        using var fall = SKShader.CreateLinearGradient(new SKPoint(0, shape.Bounds.Top), new SKPoint(0, shape.Bounds.Bottom), [top, foot], SKShaderTileMode.Clamp);
        // The shader supplies the colors, but the paint's alpha still scales them. Opaque black
        // keeps the alpha of an earlier glow from fading the gradient.
        _paint.Color = SKColors.Black;
        _paint.Shader = fall;
        canvas.DrawPath(shape, _paint);
        _paint.Shader = null;
    }

    public void Fill(string shape, SKColor top, SKColor foot)
    {
        using var path = SKPath.ParseSvgPathData(shape);
        Fill(path, top, foot);
    }

    /// <param name="light">The color of a glow around the limb; transparent for none.</param>
    public void Limb(SKPoint from, float wide, SKPoint to, float narrow, SKColor top, SKColor foot, SKColor light = default)
    {
        using var limb = Lessons.Limb.Path(from, wide, to, narrow);
        // The glow goes under the fill, which hides its middle. The default light has alpha 0 and
        // draws none.
        if (light.Alpha > 0) Shine(limb, light);
        Fill(limb, top, foot);
    }

    public void Shine(SKPath shape, SKColor light)
    {
        _paint.Color = light;
        _paint.MaskFilter = Soft;
        canvas.DrawPath(shape, _paint);
        _paint.MaskFilter = null;
    }

    public void Disc(float x, float y, float radius, SKColor color)
    {
        _paint.Color = color;
        canvas.DrawCircle(x, y, radius, _paint);
    }

    public void Glow(float x, float y, float radius, SKColor tone, float strength)
    {
        using var light = Halo.Light(new SKPoint(x, y), radius, tone, strength);
        _paint.Color = SKColors.Black;
        _paint.Shader = light;
        canvas.DrawCircle(x, y, radius, _paint);
        _paint.Shader = null;
    }

    public void Line(float width, SKColor color, params ReadOnlySpan<SKPoint> points)
    {
        using var way = new SKPathBuilder();
        way.AddPoly(points.ToArray(), close: false);
        using var path = way.Detach();
        Line(width, color, path);
    }

    public void Line(float width, SKColor color, SKPath path)
    {
        _paint.IsStroke = true;
        _paint.StrokeWidth = width;
        _paint.Color = color;
        canvas.DrawPath(path, _paint);
        _paint.IsStroke = false;
    }

    public void Arrow(SKPoint from, SKPoint to, float width, SKColor color)
    {
        // The two ends must differ, because their distance is a divisor. The barbs go back three
        // widths and equally far to each side: from (0, 0) to (100, 0) with width 8, they start at
        // (76, 24) and (76, -24).
        var way = to - from;
        var along = new SKPoint(way.X / way.Length * width * 3, way.Y / way.Length * width * 3);
        Line(width, color, from, to);
        Line(width, color, new(to.X - along.X - along.Y, to.Y - along.Y + along.X), to, new(to.X - along.X + along.Y, to.Y - along.Y - along.X));
    }

    public void Text(string text, float x, float y, SKColor color) => Number.WriteCentered(canvas, text, x, y, color);
}
