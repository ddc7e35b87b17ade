using Quenta.Foundation;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The guitar on the screen, and a finger that plays it.</summary>
internal sealed class ScreenInHands : DrawnPicture
{
    protected override void Paint(PicturePen pen)
    {
        pen.Canvas.Translate(390, 100);
        InstrumentArt.PaintScreen(pen.Canvas, new SKSize(500, 500), Instrument.Guitar);
    }
}
