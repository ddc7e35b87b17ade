using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Progress from 0 to 1, as a bar in the form of a note's tail.</summary>
public class Tail : View
{
    private Surface _fill = null!;

    public Tail()
    {
        Tone = Look.Action;
        Height = Look.SizeTail;
        Overflow = 0;
    }

    public float Value { get; set => SetPainted(ref field, value); }

    public SKColor Tone
    {
        get;
        set
        {
            field = value;
            _fill = Surface.Tail(value);
            Repaint();
        }
    }

    /// <summary>Animates the bar to a new value; a frame task can wait for it.</summary>
    public Tween MoveTo(float value, float seconds = Look.TimeMove)
    {
        var from = Value;
        return Tween.Run(seconds, t => Value = from + (value - from) * t, Ease.SmoothStep, this, nameof(Value));
    }

    protected override void Draw(SKCanvas canvas)
    {
        Surface.Well.Paint(canvas, Size);
        if (Value <= 0) return;
        var width = Math.Max(Size.Height, Size.Width * Math.Min(Value, 1));
        _fill.Paint(canvas, SKRect.Create(width, Size.Height));
    }
}
