/*
 * Draws the notes of one pass as dashes, placed by time across the width and by string down the
 * height. Each late step fetches the pass and position, then compares a summary of what was last
 * painted with the present one and asks for a repaint if they differ. Draw relies on the pass
 * stored by that step.
 */
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>A dash for each note of the current pass. It is only repainted after a change.</summary>
internal sealed class TimelineNotes : View
{
    private const float FirstRow = 2.5f;
    private const float Row = 5.5f;
    private const float Dash = 3.5f;
    private const float Shortest = 2;
    private const float Gap = 1.5f;

    /// <summary>Notes played by heart show their time, but not their string.</summary>
    private const int HiddenRow = 3;

    private readonly NotesController _notes;
    private int _pass;
    private (NoteObject[] Notes, int Pass, int Judged, bool ByHeart) _painted;

    public TimelineNotes(NotesController notes)
    {
        _notes = notes;
        Overflow = 0;
        Cached = true;
    }

    /// <summary>The current position as a share of the pass.</summary>
    public float Position { get; private set; }

    private bool IsByHeart => _notes.Setup.IsByHeart || _notes.Setup.IsByEar;

    /// <summary>
    /// The lower limit keeps Draw from dividing by zero.
    /// </summary>
    private float PassLength => Math.Max(_notes.oneIterLength * _notes.gameSpeed, .001f);

    private ReadOnlySpan<NoteView> Notes
    {
        get
        {
            var all = _notes.State.Notes.All;
            // Both limits keep the slice inside the array: with 10 notes and 4 per pass, pass 2
            // gets the last 2, and pass 3 gets none.
            var first = Math.Min(_pass * _notes.sequenceNoteCount, all.Length);
            return all.Slice(first, Math.Min(_notes.sequenceNoteCount, all.Length - first));
        }
    }

    protected override void OnLateStep()
    {
        (_pass, Position) = _notes.GetPlace();

        var judged = 0;
        foreach (var note in Notes) judged = judged * 31 + (int)note.state * 8 + (int)note.timing;
        // The note array is compared by reference, so a newly laid out one causes a repaint even
        // if its notes are alike.
        var now = (_notes.noteObjects, _pass, judged, IsByHeart);
        if (_painted == now) return;
        _painted = now;
        Repaint();
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var unit = Size.Width / PassLength;
        foreach (var note in Notes)
        {
            var isAhead = note.state == NoteView.NoteState.Normal;
            paint.Color = isAhead ? Look.String.WithAlpha(179) : VadColorUtility.GetTimingColor(note.state == NoteView.NoteState.Miss ? NotePlayedTiming.Miss : note.timing);
            // A hit reveals its string even when played by heart; a miss stays hidden if the state
            // hides notes. Row 3 lies between strings 2 and 3, at 2.5 and 3.5.
            var isHidden = isAhead ? IsByHeart : note.state == NoteView.NoteState.Miss && _notes.State.HidesNotes;
            var row = isHidden ? HiddenRow : note.noteObject.stringNumber + .5f;
            // Start times run on across passes: with passes of 8, a note at 18 in pass 2 begins a
            // quarter of the way along.
            var x = (note.startPosition - _pass * PassLength) * unit;
            canvas.DrawRoundRect(x + .5f, FirstRow + row * Row, Math.Max(Shortest, (note.endPosition - note.startPosition) * unit - Gap), Dash, Dash / 2, Dash / 2, paint);
        }
    }
}
