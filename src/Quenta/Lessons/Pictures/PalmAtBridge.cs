using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The side of the palm rests on the strings near their end.</summary>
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
        SKColor dark = Look.HandDark, skin = Look.Hand, lit = Look.LightWarm;
        pen.Limb(new(1090, 800), 96, new(880, 540), 70, dark, dark);

        // Bent fingers, and the thumb that holds a pick with them
        pen.Limb(new(720, 330), 34, new(640, 372), 24, skin, dark);
        pen.Limb(new(700, 368), 34, new(622, 404), 24, skin, dark);
        pen.Fill("M586 404L612 384L622 420Z", SKColors.White, SKColors.White);
        pen.Limb(new(880, 540), 70, new(740, 392), 66, skin, dark);
        pen.Limb(new(760, 470), 38, new(634, 418), 24, skin, skin);

        // The side of the palm on the strings
        pen.Limb(new(842, 470), 34, new(768, 332), 30, lit, skin, lit.WithAlpha(150));
    }
}
