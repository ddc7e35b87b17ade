using SkiaSharp;

namespace Quenta.Platform;

/// <summary>Paints a <see cref="World"/> in screen pixels. Everything in the world moves together, by whole pixels.</summary>
public readonly struct WorldPen
{
    private readonly float _unit;
    private readonly float _shift;

    internal WorldPen(SKCanvas canvas, SKSize size, float unit, float cameraX)
    {
        Canvas = canvas;
        Size = size;
        Scale = unit / World.Unit;
        _unit = unit;
        _shift = MathF.Round(size.Width / 2) - MathF.Round(cameraX * unit);
    }

    public SKCanvas Canvas { get; }

    /// <summary>Size of the view, in pixels.</summary>
    public SKSize Size { get; }

    /// <summary>Pixels per design pixel.</summary>
    public float Scale { get; }

    /// <summary>The screen position of an x coordinate of the world.</summary>
    public float X(float x) => MathF.Round(x * _unit) + _shift;

    /// <summary>The screen position of a y coordinate of the world.</summary>
    public float Y(float y) => MathF.Round(Size.Height / 2 - y * _unit);
}
