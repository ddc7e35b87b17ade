/*
 * Draws the tuner's scale, its target, a sliding marker and a bar for the time in tune. The page
 * sets Cents and Progress after a reading; OnStep turns them into the marker's eased place and
 * opacity, and Draw only paints these. The target is painted before the marker, which therefore
 * covers it on arrival. At maps cents to points on the arc for ticks, target and marker alike, so
 * they stay aligned.
 */
using System.Globalization;
using Quenta.Content;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A curved scale with the right pitch at its lowest point. A marker slides on it toward the green target.</summary>
internal sealed class PitchScale(string name) : SceneryLayer
{
    private const float Middle = 880;
    private const float Radius = 900;
    private const float Lowest = 340;
    private const float DegreesInCent = .7f;
    /// <summary>
    /// The marker stops at this many cents on either side, while the number above it goes on.
    /// </summary>
    private const float Farthest = 30;

    private const float Gold = 10;
    private const float PlaceWidth = 114;
    private const float HeadWidth = 96;
    private const float SlideTime = .1f;

    private static readonly SKMaskFilter Soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 10);

    private readonly TextPen _note = new(Look.TypeTitle with { Size = 72, WordSpacing = 0 });
    private readonly TextPen _cents = new(Look.TypeTitle with { WordSpacing = 0 });
    private readonly TextPen _number = new(Look.TypeBody with { Weight = Look.WeightTitle });
    private readonly string _name = PitchNamesList.Shown(name);
    /// <summary>
    /// Shared by DrawScale and DrawPlace, which must each leave it without stroke mode or mask
    /// filter.
    /// </summary>
    private readonly SKPaint _paint = new() { IsAntialias = true, StrokeCap = SKStrokeCap.Round };
    private float _place;
    private float _alpha;

    /// <summary>The detected distance from the right pitch; null in silence.</summary>
    public double? Cents { get; set; }

    /// <summary>How long the pitch has been right, from 0 to 1.</summary>
    public float Progress { get; set; }

    protected override void OnDestroy() => _paint.Dispose();

    protected override void OnStep()
    {
        // Silence makes the divisor negative, so the marker fades out, and more sound fades it in
        // again.
        _alpha = Math.Clamp(_alpha + FrameTime.Delta / (Cents is null ? -Look.TimeScene : Look.TimeQuick), 0, 1);
        // In silence the place is kept, and the marker fades where it last was.
        if (Cents is not { } cents) return;
        // The marker reaches the target only when the pitch counts as right.
        var wanted = Progress > 0 ? 0 : (float)Math.Clamp(cents, -Farthest, Farthest);
        // A nearly invisible marker jumps to its place instead of sliding in from an old one.
        // Otherwise it covers about 95% of the remaining way in SlideTime, whatever the frame
        // rate.
        _place = _alpha < .1f ? wanted : _place + (wanted - _place) * (1 - MathF.Exp(-3 * FrameTime.Delta / SlideTime));
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Translate(Beyond, Extra / 2);
        DrawScale(canvas);
        DrawPlace(canvas);
        if (_alpha > 0) DrawHead(canvas);
        Surface.Well.Paint(canvas, SKRect.Create(814, 446, 132, 14));
        if (Progress > 0) Surface.Tail(Look.Success).Paint(canvas, SKRect.Create(814, 446, Math.Max(14, 132 * Progress), 14));
    }

    private static SKPoint At(float cents, float inward = 0)
    {
        // The circle's centre lies Radius above Lowest. For example, 30 cents are 21 degrees:
        // about 323 units to the right and 60 higher. A negative inward leads to points below the
        // arc.
        var (sin, cos) = MathF.SinCos(cents * DegreesInCent * MathF.PI / 180);
        return new SKPoint(Middle + (Radius - inward) * sin, Lowest - Radius + (Radius - inward) * cos);
    }

    private void DrawScale(SKCanvas canvas)
    {
        _paint.IsStroke = true;
        _paint.StrokeWidth = Look.SizeString;
        _paint.Color = Look.String;
        // The arc extends two cents beyond the last ticks. Skia counts angles from the right, so
        // 90 degrees is the lowest point.
        const float half = (Farthest + 2) * DegreesInCent;
        canvas.DrawArc(SKRect.Create(Middle - Radius, Lowest - 2 * Radius, 2 * Radius, 2 * Radius), 90 - half, 2 * half, false, _paint);
        for (var cents = -30; cents <= 30; cents += 5)
        {
            // Skips −5, 0 and 5, which would lie under the target: 5 cents are about 55 units, and
            // the target reaches 57.
            if (Math.Abs(cents) < Gold) continue;
            var isLong = cents % 15 == 0;
            _paint.StrokeWidth = isLong ? 3 : 2;
            canvas.DrawLine(At(cents, -10), At(cents, isLong ? -24 : -17), _paint);
            if (Math.Abs(cents) == 30) _number.Write(canvas, cents > 0 ? "+30" : "−30", At(cents, -46).X, At(cents, -46).Y + 5, Look.TextMuted, Align.Center);
        }
        _paint.IsStroke = false;
    }

    private void DrawPlace(SKCanvas canvas)
    {
        var area = Head(PlaceWidth);
        canvas.Save();
        canvas.Translate(At(0));
        _paint.MaskFilter = Soft;
        _paint.Color = Look.Success.WithAlpha(128);
        canvas.DrawRoundRect(area, PlaceWidth / 3, PlaceWidth / 3, _paint);
        _paint.MaskFilter = null;
        _paint.Color = Look.GroundDeep;
        canvas.DrawRoundRect(area, PlaceWidth / 3, PlaceWidth / 3, _paint);
        _paint.IsStroke = true;
        _paint.StrokeWidth = 4;
        _paint.Color = Look.Success;
        canvas.DrawRoundRect(area, PlaceWidth / 3, PlaceWidth / 3, _paint);
        _paint.IsStroke = false;
        _note.Write(canvas, _name, 0, 20, Look.Success.WithAlpha(89), Align.Center);
        canvas.Restore();
    }

    /// <summary>Green on the target, gold close to it, and red far away.</summary>
    private void DrawHead(SKCanvas canvas)
    {
        var off = Math.Abs(_place);
        // Beyond 10 cents the blend's share grows evenly up to 30; at 20 it is .5.
        var tone = off < 1 ? Look.Success : off <= Gold ? Look.Gold : Look.Blend(Look.Danger, Look.Gold, (off - Gold) / (Farthest - Gold));
        var at = At(_place);
        canvas.Save();
        canvas.Translate(at);
        canvas.RotateDegrees(-_place * DegreesInCent);
        new Surface(tone) { Radius = HeadWidth / 3, IsBright = true, Shadow = new Shadow(Look.GroundDeep.WithAlpha(153), 20) }.Paint(canvas, Head(HeadWidth), _alpha);
        // Turns back, so that the tile follows the arc but the note's name stays upright.
        canvas.RotateDegrees(_place * DegreesInCent);
        _note.Write(canvas, _name, 0, 20, Look.TextInk.WithAlpha((byte)(255 * _alpha)), Align.Center);
        canvas.Restore();
        // The number needs a current reading, so it vanishes before the marker has faded. It is
        // cut toward zero and not limited: at 42.7 it says +42 while the marker stands at 30. On
        // the target it moves up 12, as that tile's top is 12 higher than the marker's.
        if (Cents is { } cents)
            _cents.Write(canvas, ((int)cents).ToString("+0;−0;0", CultureInfo.InvariantCulture), at.X + (off < 1 ? 0 : 8), at.Y - 88 - (off < 1 ? 12 : 0), Look.TextMain, Align.Center);
    }

    /// <summary>
    /// Centred on the origin: a width of 96 gives 64 above and 64 below.
    /// </summary>
    private static SKRect Head(float width) => SKRect.Create(-width / 2, -width * 2 / 3, width, width * 4 / 3);
}
