using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>A cross section of the neck with the hand around it: the thumb behind, and a finger that presses one string.</summary>
internal sealed class NeckCut(bool isAboutThumb) : DrawnPicture
{
    private const float Board = 392;
    private const float Gap = 56;

    protected override void Paint(PicturePen pen)
    {
        // Leave room for the row of pages below.
        pen.Canvas.Translate(0, -24);
        SKColor dark = Look.HandDark, skin = Look.Hand, lit = Look.LightWarm;

        // The ball of the hand is below the edge of the neck, and all fingers start there.
        pen.Limb(new(980, 700), 100, new(946, 476), 62, dark, dark);
        pen.Limb(new(930, 560), 60, new(770, 606), 46, dark, isAboutThumb ? lit : skin);
        pen.Limb(new(770, 606), 46, new(652, 566), 38, isAboutThumb ? lit : skin, skin, isAboutThumb ? lit.WithAlpha(130) : default);

        pen.Fill($"M450 {Board}H830C836 480 760 532 640 532C520 532 444 480 450 {Board}Z", Look.SurfaceLit, Look.SurfaceCard);
        pen.Fill($"M446 {Board - 18}H834V{Board + 6}H446Z", Look.LightWarmFoot, Look.LightWarmFoot.WithAlpha(120));
        const int pressed = 3;
        for (var line = 0; line < 6; line++)
        {
            var x = 640 + (line - 2.5f) * Gap;
            if (line == pressed) continue;
            if (!isAboutThumb) pen.Glow(x, Board - 40, 34, Look.Success, .8f);
            pen.Disc(x, Board - 40, 8 - line * .7f, Look.NeckStringThin);
        }

        var tip = new SKPoint(640 + (pressed - 2.5f) * Gap, Board - 56);
        pen.Limb(new(946, 476), 60, new(930, 262), 50, dark, dark);
        pen.Limb(new(930, 262), 50, new(760, 176), 42, skin, dark);
        pen.Limb(new(760, 176), 42, tip, 30, skin, isAboutThumb ? skin : lit, isAboutThumb ? default : lit.WithAlpha(110));
        if (isAboutThumb) pen.Arrow(new(506, 640), new(596, 612), 8, Look.Success);
    }
}
