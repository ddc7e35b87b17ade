namespace Quenta.Platform;

/// <summary>Chooses a number along a line, by pointer or arrow keys.</summary>
public class Slider : Control
{
    private float _wanted;
    private float _valueBefore;
    private float _grip;
    private bool _isDragged;

    public Slider() => Yields = false;

    public float Min { get; set; }

    public float Max { get; set; } = 1;

    /// <summary>Allows only whole numbers.</summary>
    public bool Whole { get; set; }

    /// <summary>How much an arrow key changes the value; 0: a twentieth of the range, or 1 for whole numbers.</summary>
    public float Step { get; set; }

    /// <summary>Space at both ends that the middle of the ball can't enter, such as half its size.</summary>
    public float Inset { get; set; }

    public float Value { get => Fit(_wanted); set => Set(value); }

    /// <summary>Position on the line, from 0 to 1.</summary>
    public float Share => Max > Min ? (Value - Min) / (Max - Min) : 0;

    /// <summary>The value has actually changed.</summary>
    public Action<float>? Changed { get; set; }

    /// <summary>Sets the value, and calls <see cref="Changed"/> if it is a new one.</summary>
    public virtual void Set(float value, bool tell = true)
    {
        var before = Value;
        _wanted = value;
        if (Value == before) return;
        Repaint();
        if (tell) Changed?.Invoke(Value);
    }

    protected internal override bool OnPointerDown(Pointer pointer)
    {
        base.OnPointerDown(pointer);
        if (!Usable) return true;
        _valueBefore = Value;
        _isDragged = false;
        // Grabbing the ball doesn't move it yet.
        var ball = Inset + Share * (Size.Width - 2 * Inset);
        _grip = ball - FromStage(pointer.Position).X;
        if (Math.Abs(_grip) > Math.Max(Inset, 12)) _grip = 0;
        Follow(pointer);
        return true;
    }

    protected internal override void OnPointerMove(Pointer pointer)
    {
        if (!IsPressed) return;
        var way = pointer.Position - pointer.Start;
        if (Math.Abs(way.X) > 4 && Math.Abs(way.X) > Math.Abs(way.Y)) _isDragged = pointer.IsHeld = true;
        Follow(pointer);
    }

    protected internal override void OnPointerUp(Pointer pointer)
    {
        if (!IsPressed) return;
        base.OnPointerUp(pointer);
        // When a list scrolls instead, it takes the pointer, and the value must stay the same.
        if (pointer.IsCanceled && !_isDragged) Set(_valueBefore);
    }

    protected internal override bool OnKey(KeyPress key)
    {
        if (!HasFocus) return false;
        var step = Step > 0 ? Step : Whole ? 1 : (Max - Min) / 20;
        switch (key.Key)
        {
            case Key.Left or Key.Down:
                Set(Value - step);
                return true;
            case Key.Right or Key.Up:
                Set(Value + step);
                return true;
            case Key.Home:
                Set(Min);
                return true;
            case Key.End:
                Set(Max);
                return true;
            default:
                return false;
        }
    }

    private void Follow(Pointer pointer)
    {
        var length = Size.Width - 2 * Inset;
        if (length > 0) Set(Min + (Max - Min) * Math.Clamp((FromStage(pointer.Position).X + _grip - Inset) / length, 0, 1));
    }

    // Clamped when read, so that range and value can be set in any order.
    private float Fit(float value) => Math.Clamp(Whole ? MathF.Round(value) : value, Min, Math.Max(Min, Max));
}
