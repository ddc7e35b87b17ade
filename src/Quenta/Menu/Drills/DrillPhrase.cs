/*
 * Draws a drill's notes as small bars over six string lines, scaled so that the whole phrase fills
 * the width. Setting Drill parses the annotation into _sheet, setting Tone changes the color of
 * the bars, and both ask for a repaint that ends in Draw. Without notes, the six lines remain.
 */
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>A miniature of a drill's notes: six strings, and a bar for each note.</summary>
public sealed class DrillPhrase : View
{
    private const int Lines = 6;
    private const float LineDistance = 9;
    private const float NoteHeight = 6;
    private const float Gap = 2;

    private NoteParserInfo _sheet = new();

    public DrillPhrase()
    {
        Width = 264;
        // Six lines at a distance of 9 plus a gap of 2 make 56; MiddleOf puts the first line at
        // 5.5 and the last at 50.5.
        Height = Lines * LineDistance + Gap;
        Overflow = 0;
        Cached = true;
    }

    public Annotation Drill
    {
        set
        {
            _sheet = NotesParser.InfoFromSong(value.Inline, new SheetOptions { Setup = ChosenRun.Ways(), Repeats = 1 });
            Repaint();
        }
    }

    public SKColor Tone
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Look.StringStill, StrokeWidth = 1 };
        for (var line = 0; line < Lines; line++) canvas.DrawLine(0, MiddleOf(line), Size.Width, MiddleOf(line), paint);
        if (_sheet.noteObjects is not [var first, ..] notes) return;
        paint.Color = Tone;
        // Time starts at the first note in the list, so the notes must be in order of their start.
        // The end is searched for, because an earlier note can ring longer than the last one.
        float start = first.startPosition, scale = Size.Width / (notes.Max(note => note.endPosition) - start);
        // The range is at least 1, so that a phrase on a single pitch doesn't divide by zero.
        int lowest = notes.Min(note => note.pitchNumber), range = Math.Max(1, notes.Max(note => note.pitchNumber) - lowest);
        foreach (var note in notes)
        {
            // A piano has no strings: the pitch sets the height.
            var line = !Samples.IsOnPiano(note, GameInfo.currentInstrument) ? note.stringNumber : (Lines - 1) * (1 - (note.pitchNumber - lowest) / (float)range);
            var tail = SKRect.Create((note.startPosition - start) * scale + Gap / 2, MiddleOf(line) - NoteHeight / 2, Math.Max(Gap, note.size.X * scale - Gap), NoteHeight);
            canvas.DrawRoundRect(tail, NoteHeight / 2, NoteHeight / 2, paint);
        }
    }

    private static float MiddleOf(float line) => (line + .5f) * LineDistance + Gap / 2;
}
