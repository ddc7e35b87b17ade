/*
 * Draws back to front with one shared paint: the filled valley, the faint full string, the
 * brighter measured part, the ticks, and last the green zone with its glow. Place turns cents into
 * a point on a circle, and every curve and tick here is built from it. TunerNeedle calls it too,
 * so a change to the geometry moves both.
 */
using System.Globalization;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>The tuner's scale: a hanging string with the right pitch at its lowest point, above a valley.</summary>
internal sealed class TunerScale : SceneryLayer
{
    /// <summary>The distance from the right pitch, in cents, that is green on the scale.</summary>
    private const int Green = 10;
    private const int Longest = 50;
    /// <summary>
    /// At .7 degrees a cent this is 77 degrees to each side, far past the last tick.
    /// </summary>
    private const int Beyond50 = 110;
    private const float Radius = 900;
    private const float Lowest = 466;
    private const float DegreesInCent = .7f;

    private readonly TextPen _numbers = new(Look.TypeLabel with { Weight = Look.WeightTitle });

    /// <summary>The position of a pitch on the page. <paramref name="inward"/> is the distance above the hanging string.</summary>
    public static SKPoint Place(float cents, float inward = 0)
    {
        // Zero cents points straight down from the circle's centre at Y = 466 - 900 = -434. At 50
        // cents the angle is 35 degrees, so the point is about 516 right of the middle at Y 303. A
        // negative inward lies below the string.
        var (sin, cos) = MathF.SinCos(cents * DegreesInCent * MathF.PI / 180);
        return new SKPoint(Stage.DesignSize.Width / 2 + (Radius - inward) * sin, Lowest - Radius + (Radius - inward) * cos);
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Translate(Beyond, Extra / 2);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true, StrokeCap = SKStrokeCap.Round };
        using var hanging = Arc(Beyond50);
        DrawValley(canvas, hanging, paint);

        // Only now, because the valley needs a filling paint.
        paint.IsStroke = true;
        paint.StrokeWidth = Look.SizeString;
        // On a wide screen, the string would otherwise continue behind the top row.
        using (var rise = SKShader.CreateLinearGradient(new SKPoint(0, Look.SizeBar), new SKPoint(0, 2 * Look.SizeBar), [SKColors.Transparent, Look.StringStill], SKShaderTileMode.Clamp))
        {
            paint.Shader = rise;
            canvas.DrawPath(hanging, paint);
            // A shader left in place would override the colours set below.
            paint.Shader = null;
        }
        paint.Color = Look.String;
        using (var scale = Arc(Longest)) canvas.DrawPath(scale, paint);
        for (var cents = -Longest; cents <= Longest; cents += 5) DrawTick(canvas, cents, paint);

        using var right = Arc(Green);
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 10);
        paint.Color = Look.Success.WithAlpha(179);
        paint.StrokeWidth = 14;
        paint.MaskFilter = soft;
        canvas.DrawPath(right, paint);
        paint.MaskFilter = null;
        paint.Color = Look.Success;
        paint.StrokeWidth = 10;
        canvas.DrawPath(right, paint);
    }

    private void DrawValley(SKCanvas canvas, SKPath hanging, SKPaint paint)
    {
        var foot = Size.Height - Extra / 2;
        using var outline = new SKPathBuilder();
        // The arc ends on the right, so the lower right corner must come first, or the outline
        // would cross itself. Filling closes the left side.
        outline.AddPath(hanging);
        outline.LineTo(2 * Stage.DesignSize.Width, foot);
        outline.LineTo(-Stage.DesignSize.Width, foot);
        using var valley = outline.Detach();
        var top = Place(70).Y;
        using var fall = SKShader.CreateLinearGradient(new SKPoint(0, top + .2f * (foot - top)), new SKPoint(0, foot), [Look.GroundHillNear, Look.GroundDeep], SKShaderTileMode.Clamp);
        paint.Shader = fall;
        canvas.DrawPath(valley, paint);
        paint.Shader = null;
    }

    private void DrawTick(SKCanvas canvas, int cents, SKPaint paint)
    {
        // Long ticks, which carry numbers, fall on 0, ±25 and ±50.
        bool isLong = cents % 25 == 0, isGreen = Math.Abs(cents) <= Green;
        paint.Color = isGreen ? Look.Success : Look.String;
        paint.StrokeWidth = isLong ? 3 : 2;
        canvas.DrawLine(Place(cents, -10), Place(cents, isLong ? -24 : -17), paint);
        if (!isLong) return;
        var at = Place(cents, -46);
        var text = cents.ToString("+0;−0;0", CultureInfo.InvariantCulture);
        _numbers.Write(canvas, text, at.X, at.Y + 5, isGreen ? Look.Success : Look.TextMuted, Align.Center);
    }

    private static SKPath Arc(float cents)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(Place(-cents));
        // Half a cent is about 5.5 units of string, short enough to look round. Floats hold halves
        // exactly, so the last step lands on the end.
        for (var at = -cents + .5f; at <= cents; at += .5f) path.LineTo(Place(at));
        return path.Detach();
    }
}
