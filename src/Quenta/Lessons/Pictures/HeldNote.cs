/*
 * Paints a note with a long tail, a mouse pointer resting on it and an arrow along the tail.
 */
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The mouse stays on a note until its tail has passed.</summary>
internal sealed class HeldNote : DrawnPicture
{
    protected override void Paint(PicturePen pen)
    {
        const float x = 420, y = 360;
        for (var line = -1; line <= 1; line++) pen.Line(4, Look.StringStill, new(-400, y + line * 110), new(1700, y + line * 110));
        // The tail starts at the note's center, so the head must be painted after it to cover that
        // end.
        Surface.Tail(Look.Success.WithAlpha(180)).Paint(pen.Canvas, SKRect.Create(x, y - 17, 520, 34));
        pen.Glow(x, y, 130, Look.LightCold, .8f);
        Surface.Bright(Look.Success, Look.RadiusHead).Paint(pen.Canvas, SKRect.Create(x - 36, y - 48, 72, 96));
        pen.Canvas.Save();
        pen.Canvas.Translate(x + 4, y + 4);
        MousePointer.Paint(pen.Canvas, 3);
        // Returns to page coordinates for the arrow.
        pen.Canvas.Restore();
        pen.Arrow(new(x + 160, y + 84), new(x + 500, y + 84), 8, Look.LightWarm);
    }
}
