/*
 * Fills the space above the neck up to a wavy crest, whose height follows the Value that
 * LearnGuitarArea.SetCharge animates, and strokes the same crest first as a glow and then as a
 * sharp line.
 */
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The player's progress on this page. It fills the sky above the neck.</summary>
internal sealed class NeckCharge : NeckLayer
{
    private static readonly SKMaskFilter Near = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);

    public NeckCharge() => Cached = true;

    /// <summary>From 0 to 1.</summary>
    public float Value { get; set => SetPainted(ref field, value); }

    public SKColor Tone { get; set => SetPainted(ref field, value); } = Look.String;

    protected override void Paint(SKCanvas canvas)
    {
        if (Value <= 0) return;
        // The middle of the crest rises from Plan.Head at 0 to -Extra / 2 at 1: with Head 300 and
        // Extra 100, sky is 350, and a Value of .5 gives a top of 125.
        var sky = Plan.Head + Extra / 2;
        var top = Plan.Head - sky * Math.Min(1, Value);
        using var line = new SKPathBuilder();
        line.MoveTo(Left, Crest(Left));
        // Ends at Right or less than one step beyond it, so the crest reaches the edge for any
        // width.
        for (var x = Left + 4; x < Right + 4; x += 4) line.LineTo(x, Crest(x));
        using var crest = line.Detach();
        using var area = new SKPathBuilder();
        // The sides and the foot extend only this copy, so that the crest stays open and its
        // stroke doesn't frame the area.
        area.AddPath(crest);
        area.LineTo(Right + 4, Plan.Head);
        area.LineTo(Left, Plan.Head);
        area.Close();
        using var hill = area.Detach();

        using var paint = new SKPaint { IsAntialias = true };
        using (paint.Shader = Falling(top, Plan.Head, Tone.WithAlpha(87), Tone.WithAlpha(15))) canvas.DrawPath(hill, paint);
        paint.Shader = null;
        paint.IsStroke = true;
        paint.StrokeWidth = 6;
        paint.Color = Tone.WithAlpha(128);
        paint.MaskFilter = Near;
        canvas.DrawPath(crest, paint);
        paint.MaskFilter = null;
        paint.StrokeWidth = Look.SizeLine;
        paint.Color = Tone;
        canvas.DrawPath(crest, paint);

        float Crest(float x) => top + WaveAt(x);
    }

    /// <summary>The height of the wave at this place, from its middle.</summary>
    public static float WaveAt(float x) => 3 * MathF.Sin(x / 90) + 1.5f * MathF.Sin(x / 37);
}
