using Quenta.Content;
using Quenta.Highway;
using RightHand = Quenta.Content.RightHand;

namespace Quenta.Lessons;

/// <summary>What is played in a drawn film, and when: the beginning of what the player is to do next.</summary>
internal sealed record FilmScore(IReadOnlyList<FilmStroke> Strokes)
{
    /// <summary>Time to look before the first note, and to hear out the last.</summary>
    private const double LeadIn = 1.2;
    private const double LeadOut = 1.6;

    /// <summary>The player has seen it by then.</summary>
    private const double Longest = 14;

    /// <summary>Between notes that have no time of their own.</summary>
    private const double Pause = 1.4;

    /// <summary>A single note is over too soon to be watched once.</summary>
    private const int TimesOfOne = 3;

    public float Length => (float)(Strokes[^1].At + LeadOut);

    /// <summary>Null when there is nothing to play.</summary>
    public static FilmScore? Of(IReadOnlyList<LearnSlide> next)
    {
        var strokes = next switch
        {
            [LearnSlideGame game, ..] => InTime(APIClientSingleton.Instance.GetAnnotationById(game.annotationId).Inline),
            [LearnSlideInteractive, ..] => OneByOne(RowOf(next.OfType<LearnSlideInteractive>())),
            [LearnSlideTuner tuner, ..] => OneByOne([[InteractiveNote.At(Math.Clamp(tuner.stringNumber - 1, 0, NeckPlan.Strings - 1), 0)]]),
            _ => [],
        };
        return strokes.Count == 0 ? null : new FilmScore(strokes);
    }

    /// <summary>What these pages ask for, one after another; none is begun that can't be ended in time.</summary>
    private static List<IReadOnlyList<InteractiveNote>> RowOf(IEnumerable<LearnSlideInteractive> pages)
    {
        var row = new List<IReadOnlyList<InteractiveNote>>();
        foreach (var page in pages)
        {
            var steps = StepReader.Read(page.guitarConfig, LearnType.Default, isVirtualGuitar: false).Steps;
            if (row.Count > 0 && LeadIn + (row.Count + steps.Count) * Pause > Longest) break;
            row.AddRange(steps.Select(step => step.Notes));
        }
        return row;
    }

    private static List<FilmStroke> OneByOne(IReadOnlyList<IReadOnlyList<InteractiveNote>> steps) =>
        [.. (steps is [var only] ? Enumerable.Repeat(only, TimesOfOne) : steps)
            .Select((notes, i) => new FilmStroke(LeadIn + i * Pause, Pause - .1, [.. notes.Select(note => new FilmNote(note))])).TakeWhile(stroke => stroke.At < Longest)];

    private static List<FilmStroke> InTime(MusicSheet sheet)
    {
        var notes = NotesParser.InfoFromSong(sheet, new SheetOptions { Repeats = 1 }).noteObjectsOneIter;
        var first = notes.FirstOrDefault()?.startPosition ?? 0;
        return [.. notes.GroupBy(note => note.startPosition)
            .Select(chord => new FilmStroke(LeadIn + chord.Key - first, chord.Max(note => note.size.X), [.. chord.Select(FilmNote.Of)]))
            .TakeWhile(stroke => stroke.At < Longest)];
    }
}

/// <summary>Notes that are struck together.</summary>
/// <param name="At">Second of the film.</param>
/// <param name="Length">For which a key is held.</param>
internal sealed record FilmStroke(double At, double Length, IReadOnlyList<FilmNote> Notes)
{
    /// <summary>Harder than the others.</summary>
    public bool IsAccented => Notes.Any(note => note.IsAccented);
}

/// <param name="Note">On the piano its string and fret mean nothing.</param>
/// <param name="Stroke">Of the plectrum.</param>
/// <param name="Hand">1 is the right one, 2 the left one, on the piano.</param>
/// <param name="Mute">0 sounds, 1 is damped with the palm, 2 is a dead stroke.</param>
internal sealed record FilmNote(InteractiveNote Note, StrokeDirection Stroke = StrokeDirection.None, int Hand = 1, int Mute = 0, bool IsAccented = false)
{
    public static FilmNote Of(NoteObject note) => new(
        new InteractiveNote(note.stringNumber, note.fretNumber, note.pitchNumber, note.finger) { rhFinger = note.rightHand is Highway.RightHand.Up or Highway.RightHand.Down ? RightHand.None : (RightHand)(int)note.rightHand },
        note.rightHand switch { Highway.RightHand.Up => StrokeDirection.Up, Highway.RightHand.Down => StrokeDirection.Down, _ => StrokeDirection.None }, note.handNumber, Math.Abs(note.mute), note.accent == 1);
}
