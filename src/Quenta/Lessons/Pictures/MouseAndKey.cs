/*
 * Paints a note under a mouse pointer, with a mouse and a letter key below it. The two flags
 * choose what looks pressed: Paint draws the note and pointer, then PaintMouse and PaintKey each
 * switch colors by their own flag.
 */
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>How to play the on-screen guitar: point the mouse at a note, and press its button or any letter key.</summary>
/// <param name="click">Show a pressed mouse button.</param>
/// <param name="letter">Show a pressed key.</param>
internal sealed class MouseAndKey(bool click, bool letter) : DrawnPicture
{
    private const float NoteY = 246;
    private const float HandsY = 498;

    protected override void Paint(PicturePen pen)
    {
        for (var line = -1; line <= 1; line++) pen.Line(4, Look.StringStill, new(-400, NoteY + line * 74), new(1700, NoteY + line * 74));
        // Either way of playing makes the note glow; with both flags off, the pointer only rests
        // on it.
        if (click || letter) pen.Glow(640, NoteY, 150, Look.LightCold, .8f);
        Surface.Bright(Look.Success, Look.RadiusRound).Paint(pen.Canvas, SKRect.Create(604, NoteY - 36, 72, 72));
        pen.Canvas.Save();
        pen.Canvas.Translate(642, NoteY + 2);
        MousePointer.Paint(pen.Canvas, 2.6f);
        pen.Canvas.Restore();
        PaintMouse(pen, 540);
        PaintKey(pen, 740);
    }

    private void PaintMouse(PicturePen pen, float x)
    {
        pen.Canvas.Save();
        // The mouse's paths are written around 0, 0, so the canvas is moved there and restored
        // before the key, which uses page coordinates.
        pen.Canvas.Translate(x, HandsY);
        pen.Fill("M-48 -24V28A48 48 0 0 0 48 28V-24A48 48 0 0 0 -48 -24Z", Look.Hand, Look.HandDark);
        using var button = SKPath.ParseSvgPathData("M-3 -72V-12H-48V-24A48 48 0 0 1 -3 -72Z");
        // The shine goes under the fill, so it shows around the button.
        if (click) pen.Shine(button, Look.LightWarm);
        pen.Fill(button, click ? SKColors.White : Look.LightCold.WithAlpha(120), click ? Look.LightWarm : Look.LightCold.WithAlpha(60));
        pen.Canvas.Restore();
    }

    private void PaintKey(PicturePen pen, float x)
    {
        using var cap = new SKPathBuilder();
        // A pressed key sits 6 lower, and its letter has to move with it.
        cap.AddRoundRect(new SKRoundRect(SKRect.Create(x - 56, HandsY - 56 + (letter ? 6 : 0), 112, 112), Look.RadiusCard));
        using var shape = cap.Detach();
        if (letter) pen.Shine(shape, Look.LightWarm);
        pen.Fill(shape, letter ? SKColors.White : Look.Hand, letter ? Look.LightWarm : Look.HandDark);
        pen.Text("A", x, HandsY + (letter ? 6 : 0), letter ? Look.TextInk : Look.TextMain);
    }
}
