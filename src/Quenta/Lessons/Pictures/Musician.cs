/*
 * Paints a seated guitarist from limbs and filled outlines, with one part of the body or the
 * guitar lit according to the posture. Paint moves the origin and then works from back to front:
 * seat, legs and body, the arm behind the neck, the guitar, and the arm over it. That order
 * decides what covers what, so moving a call changes the picture. PaintBody and PaintGuitar
 * transform the canvas further and restore it, because the limbs drawn after them use the
 * coordinates that Paint set up.
 */
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

internal enum Posture
{
    Back,
    Leg,
    Guitar,
    Arm,
    Hand,
}

/// <summary>A guitarist on a hill in front of the moon. The part of the body that the lesson is about is lit.</summary>
internal sealed class Musician(Posture posture) : DrawnPicture
{
    /// <summary>
    /// Outline around the local origin, 215 wide and 150 high. The glow, the side and the top of
    /// the guitar share it, so they keep the same shape.
    /// </summary>
    private const string Guitar = "M-115 0C-115 -46 -92 -75 -52 -75C-22 -75 -16 -48 8 -48C28 -48 32 -58 54 -58C84 -58 100 -36 100 0C100 36 84 58 54 58C32 58 28 48 8 48C-16 48 -22 75 -52 75C-92 75 -115 46 -115 0Z";

    private static readonly SKColor Dark = new(0xFF14123C), DarkFoot = new(0xFF0E0D2E);
    private static readonly SKColor Seat = new(0xFF232561), SeatFoot = new(0xFF12133C);
    private static readonly SKColor Skin = new(0xFFEBD2C8), SkinFoot = new(0xFFBC9FC0);
    private static readonly SKColor Wood = new(0xFFFFD46A), WoodFoot = new(0xFFFF8A3D), WoodSide = new(0xFFC9552E);
    private static readonly (SKColor Top, SKColor Foot) Shirt = (new(0xFF6B69E0), new(0xFF3A3CA0));
    private static readonly (SKColor Top, SKColor Foot) InLight = (new(0xFF9A98FF), new(0xFF4845B4));
    private static readonly (SKColor Top, SKColor Foot) InDark = (new(0xFF3A3F92), new(0xFF262A72));

    protected override void Paint(PicturePen pen)
    {
        pen.Canvas.Translate(600, 26);
        pen.Fill("M-58 416H70Q84 416 84 430V578H-72V430Q-72 416 -58 416Z", Seat, SeatFoot);
        pen.Limb(new(-70, 565), 13, new(-106, 571), 7, Dark, DarkFoot);
        pen.Limb(new(102, 565), 13, new(138, 571), 7, Dark, DarkFoot);
        Leg(pen, InDark, new(30, 412), new(92, 428), new(102, 552));
        PaintBody(pen);
        Leg(pen, posture == Posture.Leg ? InLight : InDark, new(-34, 412), new(-62, 430), new(-70, 552), posture == Posture.Leg);

        // The left arm is behind the neck, the right one over the guitar.
        var (sleeve, light) = ToneOf(Posture.Hand);
        pen.Limb(new(136, 338), 17, new(130, 292), 15, Skin, SkinFoot, light);
        // The sleeve ends over the forearm at the elbow and hides the joint. For an arm that isn't
        // lit, the light is the default color with alpha 0, so Limb skips the glow.
        pen.Limb(new(64, 236), 26, new(136, 340), 23, sleeve.Top, sleeve.Foot, light);
        PaintGuitar(pen);
        (sleeve, light) = ToneOf(Posture.Arm);
        pen.Limb(new(-158, 302), 21, new(-78, 342), 14, Skin, SkinFoot, light);
        pen.Limb(new(-78, 342), 14, new(-52, 356), 8, Skin, SkinFoot);
        pen.Limb(new(-64, 236), 26, new(-156, 298), 24, sleeve.Top, sleeve.Foot, light);
    }

    /// <summary>The color of a sleeve, and the light around it.</summary>
    private ((SKColor Top, SKColor Foot) Sleeve, SKColor Light) ToneOf(Posture arm) => posture == arm ? (InLight, InLight.Top.WithAlpha(150)) : (Shirt, default);

    private static void Leg(PicturePen pen, (SKColor Top, SKColor Foot) tone, SKPoint hip, SKPoint knee, SKPoint foot, bool isLit = false)
    {
        // Only the thigh glows. The shin comes second and starts with the knee's width of 34, so
        // it continues the thigh and covers the glow there.
        pen.Limb(hip, 36, knee, 34, tone.Top, tone.Foot, isLit ? tone.Top.WithAlpha(150) : default);
        pen.Limb(knee, 34, foot, 18, tone.Top, tone.Foot);
    }

    private void PaintBody(PicturePen pen)
    {
        using (var body = SKPath.ParseSvgPathData("M-80 250C-80 214 -58 206 -30 200H30C58 206 80 214 80 250L62 424H-62Z"))
        {
            var tone = posture == Posture.Back ? InLight : Shirt;
            // The glow has to come first: the filled shirt then covers its middle and leaves only
            // the soft rim.
            if (posture == Posture.Back) pen.Shine(body, tone.Top.WithAlpha(180));
            pen.Fill(body, tone.Top, tone.Foot);
        }
        pen.Fill("M-17 176H17V204A17 14 0 0 1 -17 204Z", SkinFoot, SkinFoot);

        // The head looks down at the strings.
        var canvas = pen.Canvas;
        canvas.Save();
        canvas.Translate(-6, 150);
        canvas.RotateDegrees(-9);
        pen.Disc(22, -50, 17, Dark);
        pen.Disc(3, -8, 43, Dark);
        pen.Fill("M-37 4A34 38 0 0 1 31 4A34 38 0 0 1 -37 4Z", Skin, SkinFoot);
        pen.Fill("M-40 0C-40 -34 -16 -46 6 -44C30 -42 42 -24 40 8C30 2 20 -8 14 -24C4 -10 -18 -2 -40 0Z", Dark, Dark);
        using (var face = SKPath.ParseSvgPathData("M-24 8q6 5 12 0M6 8q6 5 12 0M-9 25q6 5 12 0")) pen.Line(2.5f, Dark, face);
        canvas.Restore();
    }

    private void PaintGuitar(PicturePen pen)
    {
        var canvas = pen.Canvas;
        canvas.Save();
        canvas.Translate(-84, 344);
        canvas.RotateDegrees(-15);
        canvas.Scale(1.16f);
        // Skia applies the latest transform to the points first, so this shift follows the
        // guitar's tilt. After scaling, the darker side shows about 3.5 to the left of the top and
        // 7 below it. The opposite shift further down cancels this one.
        canvas.Translate(-3, 6);
        if (posture == Posture.Guitar)
        {
            using var body = SKPath.ParseSvgPathData(Guitar);
            pen.Shine(body, InLight.Top.WithAlpha(200));
        }
        pen.Fill(Guitar, WoodSide, WoodSide);
        canvas.Translate(3, -6);
        pen.Fill(Guitar, Wood, WoodFoot);
        // Smaller discs over larger ones leave rings: 27 - 24.6 = 2.4 of light, then 4.6 of wood
        // around the hole.
        pen.Disc(20, 0, 27, Look.LightWarm);
        pen.Disc(20, 0, 24.6f, WoodFoot);
        pen.Disc(20, 0, 20, Dark);
        pen.Fill("M-66 -24H-56V24H-66Z", Dark, Dark);
        pen.Fill("M40 -9L236 -8L300 -13V13L236 8L40 9Z", Dark, Dark);
        foreach (var x in (ReadOnlySpan<float>)[252, 270, 288])
        {
            pen.Disc(x, -18, 4.5f, Dark);
            pen.Disc(x, 18, 4.5f, Dark);
        }
        foreach (var y in (ReadOnlySpan<float>)[-5, -1.7f, 1.7f, 5]) pen.Line(.9f, Look.LightWarm, new(-61, y), new(290, y));
        // The fingers come after the strings to lie over them. They start at y = 13, below the
        // neck, and end at 1 or -3 in turn.
        for (var finger = 0; finger < 4; finger++) pen.Limb(new(174 + finger * 11, 13), 5.5f, new(172 + finger * 11, finger % 2 == 0 ? 1 : -3), 5, Skin, Skin);
        canvas.Restore();
    }
}
