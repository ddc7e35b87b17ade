using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// A curve through equally spaced values. When they change, it bends to the new ones. Derive from it to paint more than the line.
/// </summary>
public class LineChart : View
{
    private const float BendSeconds = .32f;

    private readonly SKPaint _paint = new() { IsAntialias = true, IsStroke = true, StrokeJoin = SKStrokeJoin.Round };
    private float[] _shown = [];

    public IReadOnlyList<float> Values
    {
        get;
        set
        {
            field = value;
            // Each new value starts on the old curve.
            var from = new float[value.Count];
            for (var i = 0; i < from.Length; i++) from[i] = Between(_shown, from.Length > 1 ? i / (from.Length - 1f) : 1);
            Tween.Run(IsActive && _shown.Length > 0 ? BendSeconds : 0, t =>
            {
                for (var i = 0; i < from.Length; i++) _shown[i] = from[i] + (value[i] - from[i]) * t;
                Repaint();
            }, Ease.SmoothStep, this, nameof(Values));
            _shown = [.. from];
        }
    } = [];

    /// <summary>The value at the top edge; the bottom edge is 0.</summary>
    public float Top { get; set; } = 1;

    public SKColor Color { get; set; } = SKColors.White;

    public float Thickness { get; set; } = 4;

    /// <summary>The position of a value in the view.</summary>
    public Vector2 PlaceOf(int index) =>
        new(_shown.Length > 1 ? Size.Width * index / (_shown.Length - 1) : Size.Width, Size.Height * (1 - _shown[index] / Top));

    /// <summary>The curve, or a flatter copy of it. It is level at peaks and valleys, and never overshoots a value.</summary>
    protected SKPath Curve(float share = 1)
    {
        using var path = new SKPathBuilder();
        Vector2 before = default;
        for (var i = 0; i < _shown.Length; i++)
        {
            var place = Place(i);
            var third = (place.X - before.X) / 3;
            if (i == 0) path.MoveTo(place.X, place.Y);
            else path.CubicTo(before.X + third, before.Y + Lean(i - 1) * third, place.X - third, place.Y - Lean(i) * third, place.X, place.Y);
            before = place;
        }
        return path.Detach();

        Vector2 Place(int index)
        {
            var place = PlaceOf(index);
            return place with { Y = Size.Height - (Size.Height - place.Y) * share };
        }

        float Lean(int index)
        {
            var after = index + 1 < _shown.Length ? Rise(index) : Rise(index - 1);
            var until = index > 0 ? Rise(index - 1) : after;
            return until * after <= 0 ? 0 : 2 * until * after / (until + after);
        }

        float Rise(int index)
        {
            var way = Place(index + 1) - Place(index);
            return way.Y / way.X;
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (_shown.Length < 2) return;
        using var curve = Curve();
        _paint.Color = Color;
        _paint.StrokeWidth = Thickness;
        canvas.DrawPath(curve, _paint);
    }

    private static float Between(float[] values, float share)
    {
        if (values.Length == 0) return 0;
        var at = share * (values.Length - 1);
        var index = Math.Min((int)at, values.Length - 1);
        return index + 1 < values.Length ? values[index] + (values[index + 1] - values[index]) * (at - index) : values[index];
    }
}
