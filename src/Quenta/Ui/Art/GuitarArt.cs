/*
 * Draws a guitar around the canvas's origin, with y growing downward, so places on the neck are
 * negative. Paint calls the body, the rosette and the strings in this order, from back to front.
 * PaintSwing is left to callers: it draws one vibrating string where PaintStrings puts the still
 * one. Bridge and StringLength fix the frets through FretY, and HalfNeck gives the neck's width
 * there, so changing one of them moves several shapes.
 */
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>
/// A guitar, in millimeters: 0, 0 is the middle of its sound hole, which contains the moon, and the neck points up. The layers are
/// painted separately, so that moving parts can be painted alone.
/// </summary>
public static class GuitarArt
{
    public const int Strings = 6;
    public const float Hole = 50;

    /// <summary>Outer radius of the rosette.</summary>
    private const float Rosette = Hole + 26;

    /// <summary>
    /// With the string length of 650 this puts the nut at 175 - 650 = -475 and the twelfth fret at
    /// -150, the top of the body.
    /// </summary>
    private const float Bridge = 175;
    private const float StringLength = 650;
    private const float FretboardEnd = -58;
    private const int Petals = 30;

    /// <summary>
    /// Parsed once and shared by all calls, so callers must not dispose it. Its height, -150 to
    /// 342, is repeated in the gradients of PaintBody.
    /// </summary>
    private static readonly SKPath Body = SKPath.ParseSvgPathData(
        "M0 -150C90 -150 140 -120 140 -62C140 -10 112 10 112 52C112 95 185 110 185 195C185 290 105 342 0 342"
        + "C-105 342 -185 290 -185 195C-185 110 -112 95 -112 52C-112 10 -140 -10 -140 -62C-140 -120 -90 -150 0 -150Z");

    public static void Paint(SKCanvas canvas)
    {
        PaintBody(canvas);
        PaintRosette(canvas);
        PaintStrings(canvas);
    }

    public static void PaintBody(SKCanvas canvas)
    {
        var rim = Look.String;
        using var top = Fall(-150, 342, [Look.SurfaceLit, Look.SurfaceCard, Look.GroundHillNear], [0, .55f, 1]);
        using var edge = Fall(-150, 342, [rim, rim.WithAlpha(230), rim.WithAlpha(51)], [0, .5f, 1]);
        using var moonlight = Halo.Light(default, 330, Look.Blend(Look.LightWarm, rim, .55f), .85f);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true, Shader = top };
        canvas.DrawPath(Body, paint);
        var saved = canvas.Save();
        // The clip keeps the moonlight on the body and hides the outer half of the 4 mm edge, so 2
        // mm show inside the outline.
        canvas.ClipPath(Body, antialias: true);
        paint.Shader = moonlight;
        canvas.DrawCircle(0, 0, 330, paint);
        paint.Shader = edge;
        paint.IsStroke = true;
        paint.StrokeWidth = 4;
        canvas.DrawPath(Body, paint);
        canvas.RestoreToCount(saved);

        // A shader would take the place of the color, so it goes first. The paint is still set to
        // stroke, which makes the circles rings.
        paint.Shader = null;
        paint.Color = Look.LightWarm;
        paint.StrokeWidth = 1.6f;
        canvas.DrawCircle(0, 0, Hole + 6, paint);
        canvas.DrawCircle(0, 0, Rosette, paint);
    }

    /// <summary>The ornament between the rings around the sound hole.</summary>
    public static void PaintRosette(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Look.LightWarm };
        var saved = canvas.Save();
        // Each round draws a petal between 60 and 72 from the middle, turns 6 degrees, draws a dot
        // at 66 and turns again; 30 rounds make the full circle. Restoring the canvas undoes the
        // turns.
        for (var i = 0; i < Petals; i++)
        {
            canvas.DrawRoundRect(-3, -Hole - 22, 6, 12, 3, 3, paint);
            canvas.RotateDegrees(180f / Petals);
            canvas.DrawCircle(0, -Hole - 16, 1.6f, paint);
            canvas.RotateDegrees(180f / Petals);
        }
        canvas.RestoreToCount(saved);
    }

    /// <summary>The moon, the neck, the bridge, and the strings over them.</summary>
    public static void PaintStrings(SKCanvas canvas)
    {
        using var face = Fall(-Hole, Hole, [Look.LightWarm, Look.LightWarmFoot], [0, 1]);
        using var paint = new SKPaint { IsAntialias = true, Shader = face };
        canvas.DrawCircle(0, 0, Hole, paint);
        paint.Shader = null;

        float nut = FretY(0), wide = HalfNeck(FretboardEnd), narrow = HalfNeck(nut);
        using (var neck = new SKPathBuilder())
        {
            neck.AddPoly([new(-wide, FretboardEnd), new(wide, FretboardEnd), new(narrow, nut), new(-narrow, nut)], true);
            using var path = neck.Detach();
            paint.Color = Look.GroundDeep;
            canvas.DrawPath(path, paint);
        }
        paint.Color = Look.StringStill;
        paint.StrokeWidth = 2;
        // Fret 17 lies at -68.5; fret 18 would be at -54.8, past the end of the fretboard at -58.
        for (var fret = 1; fret <= 17; fret++) canvas.DrawLine(-HalfNeck(FretY(fret)), FretY(fret), HalfNeck(FretY(fret)), FretY(fret), paint);
        paint.Color = Look.NeckMark;
        // A mark sits halfway between its fret and the one before it.
        foreach (var fret in (ReadOnlySpan<int>)[5, 7, 9, 12, 15]) canvas.DrawCircle(0, (FretY(fret) + FretY(fret - 1)) / 2, 4, paint);

        paint.Color = Look.GroundDeep;
        canvas.DrawRoundRect(-84, Bridge - 9, 168, 20, 7, 7, paint);
        paint.Color = Look.LightWarmFoot;
        canvas.DrawRoundRect(-33, Bridge - 3, 66, 4, 2, 2, paint);

        paint.StrokeCap = SKStrokeCap.Round;
        paint.Color = Look.NeckStringThin;
        // The strings are painted twice: first everywhere in their light color, then clipped to
        // the hole in a dark one, since light strings would hardly show on the moon.
        PaintStill();
        var saved = canvas.Save();
        using var hole = new SKPathBuilder();
        hole.AddCircle(0, 0, Hole);
        using var round = hole.Detach();
        canvas.ClipPath(round, antialias: true);
        paint.Color = Look.GroundHillFar;
        PaintStill();
        canvas.RestoreToCount(saved);

        void PaintStill()
        {
            for (var i = 0; i < Strings; i++)
            {
                // From left to right the strings thin from 2.2 to 1.1. They stand 10.6 apart at
                // the bridge and 8.4 at the nut.
                paint.StrokeWidth = 2.2f - i * .22f;
                canvas.DrawLine((i - 2.5f) * 10.6f, Bridge, (i - 2.5f) * 8.4f, nut, paint);
            }
        }
    }

    /// <summary>A string that vibrates between the end of the neck and the bridge.</summary>
    /// <param name="index">0 for the low E.</param>
    /// <param name="width">How strongly it vibrates, from 0 to 1.</param>
    public static void PaintSwing(SKCanvas canvas, int index, float width)
    {
        // The two sides are the outermost positions of the string. Filled together they give its
        // blur, and their outlines are drawn over it.
        using var left = Side(-1);
        using var right = Side(1);
        using var both = new SKPathBuilder();
        both.AddPath(left);
        both.AddPath(right);
        using var area = both.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = Look.String.WithAlpha((byte)(115 * width)) };
        canvas.DrawPath(area, paint);
        // The outline is opaque from a width of .5 on, while the fill grows up to 115 at 1.
        paint.Color = Look.String.WithAlpha((byte)(255 * Math.Min(1, width * 2)));
        paint.IsStroke = true;
        paint.StrokeWidth = 2.4f;
        canvas.DrawPath(right, paint);
        paint.StrokeWidth = 1.2f;
        canvas.DrawPath(left, paint);

        SKPath Side(int side)
        {
            using var path = new SKPathBuilder();
            for (var y = FretboardEnd; y <= Bridge; y += 4)
            {
                // The same spacing as in PaintStrings, 10.6 at the bridge narrowing to 8.4 at the
                // nut, so the swing stays centered on the still string. Change both together.
                var still = (index - 2.5f) * (10.6f - 2.2f * (Bridge - y) / StringLength);
                // Half a sine wave: no movement at the end of the fretboard, and up to 5 mm to
                // each side halfway to the bridge.
                var x = still + side * 5 * width * MathF.Sin((y - FretboardEnd) / (Bridge - FretboardEnd) * MathF.PI);
                if (y == FretboardEnd) path.MoveTo(x, y);
                else path.LineTo(x, y);
            }
            return path.Detach();
        }
    }

    /// <summary>
    /// Twelve frets halve the distance to the bridge, as in equal temperament.
    /// </summary>
    private static float FretY(int fret) => Bridge - StringLength / MathF.Pow(2, fret / 12f);

    private static float HalfNeck(float y) => 30 + y * .012f;

    /// <summary>
    /// A vertical gradient with one place from 0 to 1 for each color. The caller disposes it.
    /// </summary>
    private static SKShader Fall(float from, float to, SKColor[] colors, float[] places) =>
        SKShader.CreateLinearGradient(new SKPoint(0, from), new SKPoint(0, to), colors, places, SKShaderTileMode.Clamp);
}
