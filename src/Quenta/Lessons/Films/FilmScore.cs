using Quenta.Content;
using Quenta.Highway;
using RightHand = Quenta.Content.RightHand;

namespace Quenta.Lessons;

/// <summary>The notes of a drawn film and their times: the beginning of what the player is to play next.</summary>
internal sealed record FilmScore(IReadOnlyList<FilmStroke> Strokes)
{
    /// <summary>Time to look before the first note, and to listen after the last one.</summary>
    private const double LeadIn = 1.2;
    private const double LeadOut = 1.6;

    /// <summary>No note starts later than this.</summary>
    private const double Longest = 14;

    /// <summary>How long a string sounds that is muted with the palm.</summary>
    private const double PalmRing = .16;

    /// <summary>The distance between notes that have no rhythm of their own.</summary>
    private const double Pause = 1.4;

    /// <summary>A single note is repeated, because it would be over too soon.</summary>
    private const int TimesOfOne = 3;

    public float Length => (float)(Strokes[^1].At + LeadOut);

    /// <summary>When a note stops sounding, in seconds from the start of the film.</summary>
    public double EndOf(int index, FilmNote note, bool isPiano)
    {
        var stroke = Strokes[index];
        if (!isPiano && note.Mute == 1) return stroke.At + PalmRing;
        // A finger leaves its key or fret at the end of the note.
        if (isPiano || (note.Note.fret > 0 && !note.IsHeld)) return stroke.At + stroke.Length;
        // A string rings until it is plucked again, or until its finger is needed elsewhere.
        return Strokes.Skip(index + 1).FirstOrDefault(next => next.Notes.Any(Stops))?.At ?? Length;

        bool Stops(FilmNote next) => next.Note.stringNumber == note.Note.stringNumber || (note.IsHeld && next.Note.lhFinger == note.Note.lhFinger);
    }

    /// <summary>Null if there is nothing to play.</summary>
    public static FilmScore? Of(IReadOnlyList<LearnSlide> next)
    {
        var strokes = next switch
        {
            [LearnSlideGame game, ..] => InTime(APIClientSingleton.Instance.GetAnnotationById(game.annotationId).Inline),
            [LearnSlideInteractive, ..] => OneByOne(RowOf(next.OfType<LearnSlideInteractive>())),
            [LearnSlideTuner tuner, ..] => OneByOne([[new FilmNote(InteractiveNote.At(Math.Clamp(tuner.stringNumber - 1, 0, NeckPlan.Strings - 1), 0))]]),
            [LearnSlidePiano, ..] => OneByOne([.. next.OfType<LearnSlidePiano>().SelectMany(KeysOf)]),
            _ => [],
        };
        return strokes.Count == 0 ? null : new FilmScore(strokes);
    }

    /// <summary>The keys of a page, one finger for each, from the thumb on.</summary>
    private static IEnumerable<IReadOnlyList<FilmNote>> KeysOf(LearnSlidePiano page) =>
        page.notes.Select((note, finger) => (IReadOnlyList<FilmNote>)[new FilmNote(new InteractiveNote(0, 0, note + LearnPianoPage.Octave, $"{finger + 1}"))]);

    /// <summary>The notes of these pages in a row. Leaves out pages that would take too long.</summary>
    private static List<IReadOnlyList<FilmNote>> RowOf(IEnumerable<LearnSlideInteractive> pages)
    {
        var row = new List<IReadOnlyList<FilmNote>>();
        foreach (var page in pages)
        {
            var steps = StepReader.Read(page.guitarConfig, LearnType.Default, isVirtualGuitar: false).Steps;
            if (row.Count > 0 && LeadIn + (row.Count + steps.Count) * Pause > Longest) break;
            row.AddRange(steps.Select(step => step.Notes.Select(note => new FilmNote(note, NeckPictures.StrokeOf(page.guitarConfig, step))).ToList()));
        }
        return row;
    }

    private static List<FilmStroke> OneByOne(IReadOnlyList<IReadOnlyList<FilmNote>> steps) =>
        [.. (steps is [var only] ? Enumerable.Repeat(only, TimesOfOne) : steps)
            .Select((notes, i) => new FilmStroke(LeadIn + i * Pause, Pause - .1, notes)).TakeWhile(stroke => stroke.At < Longest)];

    private static List<FilmStroke> InTime(MusicSheet sheet)
    {
        var notes = NotesParser.InfoFromSong(sheet, new SheetOptions { Repeats = 1 }).noteObjectsOneIter;
        var first = notes.FirstOrDefault()?.startPosition ?? 0;
        return [.. notes.GroupBy(note => note.startPosition)
            .Select(chord => new FilmStroke(LeadIn + chord.Key - first, chord.Max(note => note.size.X), [.. chord.Select(FilmNote.Of)]))
            .TakeWhile(stroke => stroke.At < Longest)];
    }
}

/// <summary>Notes that are played together.</summary>
/// <param name="At">Seconds from the start of the film.</param>
/// <param name="Length">How long a key or a fret is held, in seconds.</param>
internal sealed record FilmStroke(double At, double Length, IReadOnlyList<FilmNote> Notes)
{
    /// <summary>Played harder than the others.</summary>
    public bool IsAccented => Notes.Any(note => note.IsAccented);

    /// <summary>The direction of the pick. In the sheets, only the string of a chord that is struck first has one.</summary>
    public StrokeDirection Direction => Notes.Select(note => note.Stroke).FirstOrDefault(direction => direction != StrokeDirection.None);
}

/// <param name="Note">String and fret have no meaning on the piano.</param>
/// <param name="Stroke">The direction of the pick.</param>
/// <param name="Hand">For the piano: 1 is the right hand, 2 the left.</param>
/// <param name="Mute">0 is a normal note, 1 is muted with the palm, 2 is a dead note.</param>
internal sealed record FilmNote(InteractiveNote Note, StrokeDirection Stroke = StrokeDirection.None, int Hand = 1, int Mute = 0, bool IsAccented = false)
{
    /// <summary>Fingerstyle plucks the strings of a chord one by one, while the left hand holds it.</summary>
    public bool IsHeld => Note.fret > 0 && Note.rhFinger != RightHand.None;

    public static FilmNote Of(NoteObject note) => new(
        new InteractiveNote(note.stringNumber, note.fretNumber, note.pitchNumber, note.finger) { rhFinger = note.rightHand is Highway.RightHand.Up or Highway.RightHand.Down ? RightHand.None : (RightHand)(int)note.rightHand },
        note.rightHand switch { Highway.RightHand.Up => StrokeDirection.Up, Highway.RightHand.Down => StrokeDirection.Down, _ => StrokeDirection.None }, note.handNumber, Math.Abs(note.mute), note.accent == 1);
}
