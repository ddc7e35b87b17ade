using SkiaSharp;

namespace Quenta.Platform;

/// <summary>Paints a <see cref="World"/> in pixels of the screen. Whatever stands in the world moves by whole ones, all together.</summary>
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

    /// <summary>Of the view, in pixels.</summary>
    public SKSize Size { get; }

    /// <summary>Pixels a design pixel.</summary>
    public float Scale { get; }

    /// <summary>A place of the world on the screen.</summary>
    public float X(float x) => MathF.Round(x * _unit) + _shift;

    /// <summary>A height of the world on the screen.</summary>
    public float Y(float y) => MathF.Round(Size.Height / 2 - y * _unit);
}
