using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A string as wide as the view that vibrates between two points.</summary>
public sealed class SoundingString : View
{
    private const float Step = 4;
    private static readonly SKMaskFilter Blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6);

    public SoundingString()
    {
        Anchor = Anchor.TopEdge;
        Height = 0;
    }

    /// <summary>Where the vibration begins, from the left edge; <see cref="To"/> is its end.</summary>
    public float From { get; set => SetPainted(ref field, value); }

    public float To { get; set => SetPainted(ref field, value); }

    /// <summary>How far it moves up and down.</summary>
    public float Swing { get; set => SetPainted(ref field, value); } = 7;

    public SKColor Tone { get; set => SetPainted(ref field, value); } = Look.String;

    /// <summary>Moves the vibration along the string.</summary>
    /// <param name="place">Called in every step, because the goal itself may move when the window changes its size.</param>
    public Tween MoveTo(Func<SKRect> place, float seconds = Look.TimeMove)
    {
        float left = From, right = To;
        return Tween.Run(seconds, t =>
        {
            var goal = place();
            From = left + (goal.Left - left) * t;
            To = right + (goal.Right - right) * t;
        }, Ease.InOutCubic, this, nameof(MoveTo));
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Look.SizeLine, Color = Still };
        var isStill = To - From < 1 || Swing == 0;
        canvas.DrawLine(0, 0, isStill ? Size.Width : From, 0, paint);
        if (isStill) return;
        canvas.DrawLine(To, 0, Size.Width, 0, paint);

        using var lower = Wave(1);
        using var upper = Wave(-1);
        using var between = new SKPathBuilder();
        between.AddPath(upper);
        between.AddPath(lower);
        using var area = between.Detach();
        paint.Style = SKPaintStyle.Fill;
        canvas.DrawPath(area, paint);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = Look.SizeString;
        paint.Color = Tone;
        paint.MaskFilter = Blur;
        canvas.DrawPath(lower, paint);
        paint.MaskFilter = null;
        canvas.DrawPath(lower, paint);
        paint.StrokeWidth = Look.SizeString / 2;
        paint.Color = Tone.WithAlpha(153);
        canvas.DrawPath(upper, paint);
    }

    private SKColor Still => Tone == Look.String ? Look.StringStill : Tone.WithAlpha(Look.StringStill.Alpha);

    private SKPath Wave(int side)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(From, 0);
        for (var x = From + Step; x < To; x += Step) path.LineTo(x, side * Swing * MathF.Sin((x - From) / (To - From) * MathF.PI));
        path.LineTo(To, 0);
        return path.Detach();
    }
}
