/*
 * Draws a bar for each note from the newest entry of the shared history, and stores the clicked
 * note there for the other graphs.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Audio;

/// <summary>The current strength of each note, and its threshold. A click selects a note.</summary>
internal sealed class NotesGraph(HeardPast past) : Graph
{
    /// <summary>
    /// The strength at full height. The NoteGraph divides by it too, so a change rescales both.
    /// </summary>
    public const double Highest = 200;

    private float Column => Size.Width / DetectionOutput.NoteCount;

    protected override void Draw(SKCanvas canvas)
    {
        var now = past.Newest;
        Box(canvas, past.Note * Column, Column, 0, 1, Look.SurfaceControl);
        for (var i = 0; i < DetectionOutput.NoteCount; i++)
        {
            // A note can be struck and ringing at once, so the strike is checked first.
            var color = now.Struck[i] ? Look.Gold : now.Ringing[i] ? Look.Success : Look.String;
            Box(canvas, i * Column + 1, Column - 2, 0, now.Strengths[i] / Highest, color);
            Box(canvas, i * Column, Column, now.Thresholds[i] / Highest, now.Thresholds[i] / Highest + .01, Look.Danger);
        }
        // Label each E with its MIDI number.
        for (var pitch = 28; pitch < DetectionOutput.LowestPitch + DetectionOutput.NoteCount; pitch += 12)
            Pen.Write(canvas, $"{pitch}", (pitch - DetectionOutput.LowestPitch + .5f) * Column, Pen.CapHeight + Look.SpaceTight, Look.TextSoft, Align.Center);
    }

    protected override bool OnPointerDown(Pointer pointer)
    {
        // A click on the right edge would give NoteCount, one past the last index, so the result
        // is clamped.
        past.Note = Math.Clamp((int)(FromStage(pointer.Position).X / Column), 0, DetectionOutput.NoteCount - 1);
        return true;
    }
}
