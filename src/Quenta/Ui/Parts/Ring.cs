/*
 * Paints a track and, over it, an arc for Value that starts at the top and runs clockwise. MoveTo
 * animates Value, whose setter goes through SetPainted.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Progress from 0 to 1, as a ring. Its middle has room for another view.</summary>
public class Ring : View
{
    public Ring(float size, float thickness)
    {
        Width = Height = size;
        Thickness = thickness;
        Overflow = 0;
    }

    public float Thickness { get; set; }

    public float Value { get; set => SetPainted(ref field, value); }

    public SKColor Tone { get; set => SetPainted(ref field, value); } = Look.Action;

    public Tween MoveTo(float value, float seconds = Look.TimeMove)
    {
        // Read once before the tween starts, so each step interpolates from a fixed start: from .5
        // to 1, t = .5 gives .75.
        var from = Value;
        return Tween.Run(seconds, t => Value = from + (value - from) * t, Ease.SmoothStep, this, nameof(Value));
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Thickness, StrokeCap = SKStrokeCap.Round, Color = Look.SurfaceWell };
        // A stroke extends half its width to both sides of its path, so this inset keeps it inside
        // the view.
        var circle = SKRect.Inflate(SKRect.Create(Size), -Thickness / 2, -Thickness / 2);
        canvas.DrawOval(circle, paint);
        if (Value <= 0) return;
        paint.Color = Tone;
        if (Value >= 1) canvas.DrawOval(circle, paint);
        else canvas.DrawArc(circle, -90, 360 * Value, false, paint);
    }
}
