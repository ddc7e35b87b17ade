/*
 * Paints a side view of a string pressed onto the fretboard, on a canvas where y grows downward.
 * Layers go from back to front: glow, wood, fret wires, string, finger and at last the arrow
 * toward the fret.
 */
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>A string from the side: the finger presses it down just before the fret.</summary>
internal sealed class FretSide : DrawnPicture
{
    private const float Wood = 470;
    private const float Fret = 760;
    private const float Between = 330;
    /// <summary>
    /// The finger is at 674, a little left of the fret at 760.
    /// </summary>
    private const float Finger = Fret - 86;

    protected override void Paint(PicturePen pen)
    {
        pen.Glow(Finger + 20, Wood - 30, 330, Look.Success, .55f);
        pen.Fill($"M-400 {Wood}H1700V{Wood + 96}H-400Z", Look.SurfaceLit, Look.SurfaceCardFoot);
        pen.Fill($"M-400 {Wood}H1700V{Wood + 12}H-400Z", Look.LightWarmFoot.WithAlpha(90), Look.LightWarmFoot.WithAlpha(30));
        // Starting three steps back, at -230, puts a wire exactly on Fret.
        for (var x = Fret - 3 * Between; x < 1700; x += Between) pen.Limb(new(x, Wood), 15, new(x, Wood - 8), 13, Look.LightWarm, Look.LightWarmFoot);

        const float crest = Wood - 24;
        // The string dips to 9 above the wood under the finger and rises to the crest at the fret.
        // Beyond it, a brighter line goes on.
        pen.Line(6, Look.NeckStringWound, new(-400, crest - 34), new(Fret - Between, crest - 10), new(Finger, Wood - 9), new(Fret, crest));
        pen.Line(6, Look.LightCold, new(Fret, crest), new(1700, crest - 36));
        pen.Limb(new(Finger - 170, 170), 66, new(Finger - 40, 300), 56, Look.HandDark.WithAlpha(0), Look.Hand);
        pen.Limb(new(Finger - 40, 300), 56, new(Finger, Wood - 56), 42, Look.Hand, Look.LightWarm);
        pen.Arrow(new(Finger + 70, 300), new(Fret, crest - 34), 8, Look.Success);
    }
}
