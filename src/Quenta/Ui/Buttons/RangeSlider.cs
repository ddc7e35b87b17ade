using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Chooses a range of whole numbers with two balls on one string. They can meet, but not pass each other.</summary>
public sealed class RangeSlider : Control
{
    private const float Inset = 12;

    private bool _holdsMax;

    public RangeSlider(int lowest, int highest)
    {
        Lowest = minValue = lowest;
        Highest = maxValue = highest;
        Height = Look.SizeGrip;
        Yields = false;
        FocusRadius = Look.RadiusRound;
    }

    public int Lowest { get; }

    public int Highest { get; }

    public int minValue { get; private set; }

    public int maxValue { get; private set; }

    /// <summary>The player has moved one of the balls.</summary>
    public Action<int, int>? onValueChanged { get; set; }

    /// <summary>Shows a range; what lies outside is cut off.</summary>
    public void SetValue(int min, int max)
    {
        minValue = Math.Clamp(min, Lowest, Highest);
        maxValue = Math.Clamp(max, minValue, Highest);
        Repaint();
    }

    /// <summary>Words may stand close above and below the string.</summary>
    protected override SKRect FocusArea => SKRect.Inflate(SKRect.Create(Size), 4, -4);

    protected override void Draw(SKCanvas canvas)
    {
        StringSlider.DrawString(canvas, Size, Place(minValue), Place(maxValue));
        StringSlider.DrawBall(canvas, Place(minValue), Size.Height / 2, IsPressed && !_holdsMax);
        StringSlider.DrawBall(canvas, Place(maxValue), Size.Height / 2, IsPressed && _holdsMax);
    }

    protected override bool OnPointerDown(Pointer pointer)
    {
        base.OnPointerDown(pointer);
        var x = FromStage(pointer.Position).X;
        // Where both stand in one place, the one on the pointer's side moves.
        _holdsMax = Math.Abs(x - Place(maxValue)) < Math.Abs(x - Place(minValue)) || (minValue == maxValue && x > Place(maxValue));
        Follow(pointer);
        return true;
    }

    protected override void OnPointerMove(Pointer pointer)
    {
        if (!IsPressed) return;
        pointer.IsHeld = true;
        Follow(pointer);
    }

    /// <summary>Arrow keys move the upper end, with Shift the lower one.</summary>
    protected override bool OnKey(KeyPress key)
    {
        if (!HasFocus || key.Key is not (Key.Left or Key.Right)) return false;
        _holdsMax = !key.Shift;
        Move((_holdsMax ? maxValue : minValue) + (key.Key == Key.Right ? 1 : -1));
        return true;
    }

    private void Follow(Pointer pointer)
    {
        var share = (FromStage(pointer.Position).X - Inset) / Math.Max(1, Size.Width - 2 * Inset);
        Move((int)MathF.Round(Lowest + share * (Highest - Lowest)));
    }

    private void Move(int value)
    {
        var (min, max) = (minValue, maxValue);
        if (_holdsMax) SetValue(min, Math.Max(min, value));
        else SetValue(Math.Min(max, value), max);
        if ((min, max) != (minValue, maxValue)) onValueChanged?.Invoke(minValue, maxValue);
    }

    private float Place(int value) => Inset + (value - Lowest) / (float)(Highest - Lowest) * (Size.Width - 2 * Inset);
}
