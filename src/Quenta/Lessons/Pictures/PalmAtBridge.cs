using Quenta.Ui;

namespace Quenta.Lessons;

/// <summary>The side of the palm lies on the strings where they end.</summary>
internal sealed class PalmAtBridge : DrawnPicture
{
    protected override void Paint(PicturePen pen)
    {
        var canvas = pen.Canvas;
        canvas.Save();
        canvas.Translate(470, 372);
        canvas.RotateDegrees(-90);
        canvas.Scale(1.7f);
        GuitarArt.Paint(canvas);
        canvas.Restore();
        pen.Limb(new(1010, 760), 92, new(850, 560), 76, Look.Hand, Look.HandDark);
        pen.Limb(new(850, 560), 76, new(742, 420), 60, Look.Hand, Look.Hand);
        pen.Limb(new(752, 450), 42, new(742, 316), 36, Look.LightWarm, Look.Hand, Look.LightWarm.WithAlpha(130));
    }
}
