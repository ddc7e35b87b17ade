using System.Globalization;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>Shows the played pitch on the scale: a beam of light with the ball at its foot, and the cents next to it.</summary>
internal sealed class TunerNeedle : SceneryLayer
{
    /// <summary>At larger distances, the needle stays at the end of the scale.</summary>
    private const float Farthest = 60;
    private const float Length = 130;

    /// <summary>This close to the right pitch, the needle is below the letter, so it must be short.</summary>
    private const float Near = 8;
    private const float ShortLength = 34;

    /// <summary>From this distance on, the needle clears the letter. Closer to it, the number stays beside the letter.</summary>
    private const float Clear = 12;
    private static readonly SKMaskFilter Soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 10);

    private readonly TextPen _number = new(Look.TypeTitle with { WordSpacing = 0 });

    private bool _isLeft;

    public float Cents
    {
        get;
        set
        {
            field = value;
            // Near the right pitch, the sign changes all the time, but the number must not jump from side to side.
            if (Math.Abs(value) > Near) _isLeft = value < 0;
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Translate(Beyond, Extra / 2);
        var cents = Math.Clamp(Cents, -Farthest, Farthest);
        var length = ShortLength + (Length - ShortLength) * Math.Clamp((Math.Abs(cents) - Near) / (Clear - Near), 0, 1);
        SKPoint foot = TunerScale.Place(cents), tip = TunerScale.Place(cents, length);
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, IsStroke = true, StrokeWidth = 14, Color = Look.String, MaskFilter = Soft };
        canvas.DrawLine(foot, tip, paint);

        paint.MaskFilter = null;
        paint.Color = Look.LightCold;
        paint.StrokeWidth = 1;
        paint.StrokeJoin = SKStrokeJoin.Round;
        paint.Style = SKPaintStyle.StrokeAndFill;
        using var outline = new SKPathBuilder();
        outline.AddPoly([new SKPoint(foot.X - 5, foot.Y), new SKPoint(tip.X - 1, tip.Y), new SKPoint(tip.X + 1, tip.Y), new SKPoint(foot.X + 5, foot.Y)], close: true);
        using var light = outline.Detach();
        canvas.DrawPath(light, paint);

        paint.Style = SKPaintStyle.Fill;
        paint.MaskFilter = Soft;
        paint.Color = Look.LightCold.WithAlpha(179);
        canvas.DrawCircle(foot, 18, paint);
        paint.MaskFilter = null;
        paint.Color = Look.LightCold;
        canvas.DrawCircle(foot, 12, paint);

        // The number is on the outer side of the needle.
        var beside = Math.Max(Math.Abs(cents), Clear) + 3.4f;
        var at = TunerScale.Place(_isLeft ? -beside : beside, 100);
        var text = ((int)Cents).ToString("+0;−0;0", CultureInfo.InvariantCulture);
        _number.Write(canvas, text, at.X, at.Y, Look.TextMain, _isLeft ? Align.End : Align.Start);
    }
}
