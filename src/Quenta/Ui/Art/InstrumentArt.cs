/*
 * Paints a piano or a guitar, either as an instrument with rings of sound or as keys or strings on
 * a screen touched by a hand. All but the background is laid out in a square of Box units, which
 * Enter centers and scales onto the canvas. One SKPaint passes from step to step with its color,
 * stroke and shader still set, so the order of the steps matters. The canvas stays transformed
 * afterwards; a caller that goes on drawing must save and restore it.
 */
using Quenta.Foundation;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>Pictures for the choice of instrument: a real one, and the same one on the screen.</summary>
public static class InstrumentArt
{
    /// <summary>The size of the square in which pictures are painted. It fills the area and may extend beyond it.</summary>
    private const float Box = 280;

    private const float Middle = Box / 2;
    private static readonly SKRect Screen = SKRect.Create(32, 58, 216, 148);

    public static void Paint(SKCanvas canvas, SKSize size, Instrument instrument, bool isOnScreen)
    {
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        // Comes before Enter, because the gradient and the rectangle are measured in the canvas's
        // own units.
        using (var ground = SKShader.CreateLinearGradient(default, new SKPoint(0, size.Height), [Look.GroundHillMid, Look.GroundSky], SKShaderTileMode.Clamp))
        {
            paint.Shader = ground;
            canvas.DrawRect(SKRect.Create(size), paint);
            paint.Shader = null;
        }
        if (isOnScreen) PaintScreen(canvas, size, instrument);
        else
        {
            Enter(canvas, size);
            PaintSounding(canvas, paint, instrument);
        }
    }

    /// <summary>Only the screen and the hand, without a background.</summary>
    public static void PaintScreen(SKCanvas canvas, SKSize size, Instrument instrument)
    {
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        Enter(canvas, size);
        PaintScreen(canvas, paint, instrument);
    }

    /// <summary>
    /// Scales by the longer side, so the square covers the area and the shorter side crops it
    /// evenly. At 560 by 280 the scale is 2, and only heights 70 to 210 of the square fall inside.
    /// </summary>
    private static void Enter(SKCanvas canvas, SKSize size)
    {
        canvas.Translate(size.Width / 2, size.Height / 2);
        canvas.Scale(Math.Max(size.Width, size.Height) / Box);
        canvas.Translate(-Middle, -Middle);
    }

    // Rings of sound.
    private static void PaintSounding(SKCanvas canvas, SKPaint paint, Instrument instrument)
    {
        const float y = 134;
        paint.IsStroke = true;
        paint.StrokeWidth = 2;
        // The radii are 82, 113, 144 and 175 and the alphas .5, .38, .26 and .14, so the rings
        // fade as they pass the sides of the square.
        for (var i = 0; i < 4; i++)
        {
            paint.Color = Faded(Look.LightWarm, .5f - i * .12f);
            canvas.DrawCircle(Middle, y, 82 + i * 31, paint);
        }
        paint.IsStroke = false;
        if (instrument == Instrument.Piano)
        {
            PaintKeys(canvas, paint, SKRect.Create(28, 72, 224, 136), 7);
            return;
        }
        canvas.Translate(Middle, y);
        canvas.RotateDegrees(24);
        canvas.Scale(.66f);
        GuitarArt.Paint(canvas);
    }

    private static void PaintScreen(SKCanvas canvas, SKPaint paint, Instrument instrument)
    {
        Shine(Middle, 132, 180, Look.String, .7f);
        paint.Color = Look.GroundDeep;
        canvas.DrawRoundRect(Screen, 16, 16, paint);
        if (instrument == Instrument.Piano) PaintKeys(canvas, paint, SKRect.Create(Screen.Left + 14, Screen.MidY - 4, Screen.Width - 28, Screen.Height / 2 - 8), 8);
        else PaintNeck(canvas, paint);
        paint.IsStroke = true;
        paint.Color = Look.String;
        paint.StrokeWidth = 3;
        canvas.DrawRoundRect(Screen, 16, 16, paint);
        paint.StrokeWidth = 7;
        paint.StrokeCap = SKStrokeCap.Round;
        canvas.DrawLine(16, 219, 264, 219, paint);

        // StringY(2) is 82 + 2 * 20 = 122, the string of the last note in PaintNeck, which also
        // starts at x 132. On the piano, 168 is just below the black keys, which end at about 167.
        var touched = new SKPoint(132, instrument == Instrument.Piano ? 168 : StringY(2));
        paint.IsStroke = false;
        Shine(touched.X, touched.Y, 44, Look.LightCold, .8f);
        paint.IsStroke = true;
        paint.StrokeWidth = 2;
        paint.Color = Look.LightCold;
        canvas.DrawCircle(touched, 23, paint);

        // Puts the point 32 across and 6 down in the 88-unit icon on the touched spot. The dark
        // outline is stroked first and the fill then covers its inner half, so it shows only
        // outside the hand.
        canvas.Translate(touched.X - 32, touched.Y - 6);
        canvas.Scale(88 / Icon.Box);
        paint.StrokeWidth = 10;
        paint.Color = Look.GroundDeep;
        canvas.DrawPath(Icon.HandPointing.Path, paint);
        paint.IsStroke = false;
        paint.Color = Look.LightWarm;
        canvas.DrawPath(Icon.HandPointing.Path, paint);

        void Shine(float x, float y, float radius, SKColor tone, float strength)
        {
            using var light = Halo.Light(new SKPoint(x, y), radius, tone, strength);
            paint.Color = SKColors.Black;
            paint.Shader = light;
            canvas.DrawCircle(x, y, radius, paint);
            paint.Shader = null;
        }
    }

    private static void PaintNeck(SKCanvas canvas, SKPaint paint)
    {
        paint.Color = Faded(Look.NeckStringThin, .5f);
        paint.StrokeWidth = 1.5f;
        for (var i = 0; i < GuitarArt.Strings; i++) canvas.DrawLine(Screen.Left + 2, StringY(i), Screen.Right - 2, StringY(i), paint);
        foreach (var (x, line, fret) in (ReadOnlySpan<(float, int, int)>)[(64, 1, 3), (180, 0, 2), (84, 4, 0), (192, 3, 5), (132, 2, 1)])
        {
            var tone = fret == 0 ? Look.FretOpen : Look.Frets[fret];
            // The dark bar hides the string, which would otherwise show through the tone at 70
            // percent.
            paint.Color = Look.GroundDeep;
            canvas.DrawRoundRect(x, StringY(line) - 6.5f, 42, 13, 6.5f, 6.5f, paint);
            paint.Color = Faded(tone, .7f);
            canvas.DrawRoundRect(x, StringY(line) - 6.5f, 42, 13, 6.5f, 6.5f, paint);
            new Surface(tone) { IsBright = true, Radius = 6 }.Paint(canvas, SKRect.Create(x - 9, StringY(line) - 13, 19, 26));
        }
    }

    /// <summary>White keys from C up, with the black ones between them.</summary>
    private static void PaintKeys(SKCanvas canvas, SKPaint paint, SKRect area, int count)
    {
        var wide = area.Width / count;
        using (var ivory = SKShader.CreateLinearGradient(new SKPoint(0, area.Top), new SKPoint(0, area.Bottom), [Look.LightWarmFoot, Look.LightWarm], SKShaderTileMode.Clamp))
        {
            // The paint's alpha also weakens a shader. The rings leave an alpha of .14, which
            // would make the keys almost invisible, so an opaque color is set first.
            paint.Color = SKColors.Black;
            paint.Shader = ivory;
            for (var i = 0; i < count; i++) canvas.DrawRoundRect(area.Left + i * wide + 1, area.Top, wide - 2, area.Height, 4, 4, paint);
            paint.Shader = null;
        }
        paint.Color = Look.GroundDeep;
        // Step i is the border between white keys i - 1 and i. Borders 3 and 7 are E to F and B to
        // C, which have no black key, so eight keys get black ones at 1, 2, 4, 5 and 6.
        for (var i = 1; i < count; i++)
            if (i % 7 is not (0 or 3))
                canvas.DrawRoundRect(area.Left + (i - .3f) * wide, area.Top - 1, wide * .6f, area.Height * .6f, 3, 3, paint);
    }

    private static float StringY(int index) => 82 + index * 20;

    private static SKColor Faded(SKColor color, float alpha) => color.WithAlpha((byte)MathF.Round(255 * alpha));
}
