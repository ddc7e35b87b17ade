using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>All notes of the last seconds: when they rang, and when they were struck. Vertical lines show when a sound started.</summary>
internal sealed class StrikesGraph(HeardPast past) : Graph
{
    protected override void Draw(SKCanvas canvas)
    {
        var step = Size.Width / HeardPast.Length;
        const double row = 1.0 / DetectionOutput.NoteCount;
        Box(canvas, 0, Size.Width, past.Note * row, (past.Note + 1) * row, Look.SurfaceControl);
        for (var i = 0; i < HeardPast.Length; i++)
        {
            if (past[i].IsOnset) Box(canvas, i * step, step, 0, 1, Look.SurfaceControl);
            for (var note = 0; note < DetectionOutput.NoteCount; note++)
                if (past[i].Struck[note]) Box(canvas, i * step, step * 2, note * row, (note + 1) * row, Look.Gold);
                else if (past[i].Ringing[note]) Box(canvas, i * step, step, note * row, (note + 1) * row, Look.Success);
        }
    }
}
