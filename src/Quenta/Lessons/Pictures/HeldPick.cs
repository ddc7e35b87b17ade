using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>How to hold a pick: on the side of the bent index finger, under the thumb, with the tip toward the strings.</summary>
internal sealed class HeldPick : DrawnPicture
{
    protected override void Paint(PicturePen pen)
    {
        SKColor dark = Look.HandDark, skin = Look.Hand, lit = Look.LightWarm;
        for (var line = 0; line < 6; line++) pen.Line(2 + line * .6f, Look.TextSoft.WithAlpha(110), new SKPoint(-200, 250 + line * 54), new SKPoint(1480, 250 + line * 54));

        // The other fingers hang loosely below.
        pen.Limb(new(1190, 700), 120, new(1010, 470), 104, dark, dark);
        pen.Limb(new(1010, 520), 60, new(850, 590), 40, skin, dark);
        pen.Limb(new(1000, 480), 60, new(810, 540), 42, skin, dark);

        // The index finger
        pen.Limb(new(990, 380), 66, new(770, 290), 48, skin, skin);
        pen.Limb(new(770, 290), 48, new(690, 400), 36, skin, skin);

        Pick(pen);

        // The thumb on top of it
        pen.Limb(new(1040, 490), 70, new(850, 420), 52, dark, skin);
        pen.Limb(new(850, 420), 52, new(716, 388), 38, lit, skin, lit.WithAlpha(90));
    }

    private static void Pick(PicturePen pen)
    {
        pen.Canvas.Save();
        pen.Canvas.Translate(650, 404);
        pen.Canvas.RotateDegrees(98);
        using var shape = SKPath.ParseSvgPathData("M-62 -58C-30 -74 30 -74 62 -58C70 -20 34 52 0 84C-34 52 -70 -20 -62 -58Z");
        pen.Shine(shape, Look.LightCold.WithAlpha(150));
        pen.Fill(shape, SKColors.White, Look.LightCold);
        pen.Canvas.Restore();
    }
}
