/*
 * Lays highlighted wires over frets 1 to 13 at the places that NeckPlan gives, each a wide, faint
 * line under a narrow, solid one.
 */
using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>Highlights the frets of a neck.</summary>
internal sealed class FretWires : DrawnPicture
{
    protected override void Paint(PicturePen pen)
    {
        var plan = new NeckPlan();
        for (var fret = 1; fret <= 13; fret++)
        {
            var x = plan.WireOf(fret);
            pen.Line(18, Look.String.WithAlpha(90), new(x, plan.Head + 4), new(x, plan.Foot - 4));
            pen.Line(8, Look.LightWarm, new(x, plan.Head + 4), new(x, plan.Foot - 4));
        }
    }
}
