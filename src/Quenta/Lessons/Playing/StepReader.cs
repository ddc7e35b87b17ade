using Quenta.Content;

namespace Quenta.Lessons;

/// <summary>Reads what a slide asks for: the notes of a music sheet, or one place on the neck.</summary>
public static class StepReader
{
    private const int UsualTempo = 60;

    /// <summary>The on-screen neck has no room for more notes.</summary>
    private const int NotesOnScreen = 4;

    public static StepSheet Read(LearnGuitarConfig config, LearnType kind, bool isVirtualGuitar) =>
        string.IsNullOrEmpty(config.notesAnnotationId) ? new StepSheet([OnePlace(config)])
            : Read(APIClientSingleton.Instance.GetAnnotationById(config.notesAnnotationId).Inline, config, kind, isVirtualGuitar);

    public static StepSheet Read(MusicSheet sheet, LearnGuitarConfig config, LearnType kind, bool isVirtualGuitar)
    {
        var steps = new List<PlayStep>();
        var known = new HashSet<string>();
        var spelling = sheet.GetSpelling(-config.shiftNotes);
        foreach (var playEvent in sheet.Rehearsals.SelectMany(section => section.Measures).SelectMany(measure => measure.Voices).SelectMany(voice => voice.PlayEvents))
        {
            var notes = playEvent.Notes.Select(note => Shifted(note, config)).ToList();
            // A lesson asks for each pitch and each chord only once, a trainer for all of them.
            if (notes.Count == 0 || (!known.Add(string.Join(" ", notes.Select(note => note.pitchNumber))) && !config.infinity)) continue;
            if (notes.Count > 1) known.UnionWith(notes.Select(note => $"{note.pitchNumber}"));
            var chord = playEvent.Harmony is { Chord: not "" } harmony ? spelling.ChordOf(harmony.FormattedChordName(playEvent.GetRootNote().Pitch.NameFromSubFrets(-config.shiftNotes))) : "";
            var hand = HandPositionOf(notes);
            if (notes.Count > 1 && isVirtualGuitar && kind != LearnType.RhythmImprovise)
            {
                var shape = notes.Take(NotesOnScreen).ToList();
                steps.AddRange(shape.Select((note, i) => new PlayStep([note], i == 0 ? chord : "", hand) { Shape = shape }));
            }
            else steps.Add(new PlayStep(notes, chord, hand));
        }
        return new StepSheet(kind == LearnType.EarTraining && (config.shiftStrings > 0 || config.shiftNotes > 0) ? HeldAnew(steps) : steps)
        {
            Name = sheet.Rehearsals.LastOrDefault()?.Name ?? "",
            IsOnScreen = isVirtualGuitar,
            Tempo = kind == LearnType.ChordsTraining && !isVirtualGuitar ? UsualTempo : TempoOf(sheet),
        };
    }

    /// <summary>The fret of the index finger, calculated from the lowest finger in use. Without fingers, the lowest fret.</summary>
    public static int HandPositionOf(IReadOnlyCollection<InteractiveNote> notes)
    {
        for (var finger = 1; finger <= 4; finger++)
            if (notes.LastOrDefault(note => note.fret > 0 && note.lhFinger == finger.ToString()) is { } held)
                // A chord that was moved to the nut has no room for all of its fingers.
                return Math.Max(1, held.fret - finger + 1);
        return notes.Where(note => note.fret > 0).Select(note => note.fret).DefaultIfEmpty(1).Min();
    }

    private static PlayStep OnePlace(LearnGuitarConfig config)
    {
        var line = Math.Max(0, Array.LastIndexOf(config.activeGuitarStrings, true));
        var fret = Math.Max(0, Array.IndexOf(config.activeFretBackgrounds, true));
        // Some slides color the open string, too.
        if (fret == 0) fret = Math.Max(0, Array.IndexOf(config.activeFretBackgrounds, true, 1));
        var finger = Array.LastIndexOf(config.activeLeftHandFingers, true);
        return new PlayStep([InteractiveNote.At(line, fret, config.gameNoteFinger.Length > 0 ? config.gameNoteFinger : finger > 0 ? finger.ToString() : "")],
            HandPosition: Math.Max(1, config.leftHandPosition));
    }

    private static InteractiveNote Shifted(Note note, LearnGuitarConfig config)
    {
        var (line, fret) = (note.Technical.StringNumber - config.shiftStrings, note.Technical.Fret + config.shiftNotes);
        // The interval between the third and the second string is a semitone smaller.
        if (config.shiftStrings > 0 && (line == 1 || (line == 0 && config.shiftStrings > 1))) fret++;
        return new InteractiveNote(line, fret, note.Pitch.PitchNumber + config.shiftNotes + 5 * config.shiftStrings,
            fret == 0 ? "" : note.Technical.Finger, note.Technical.StrokeDirection)
        {
            rhFinger = Enum.TryParse<RightHand>(note.Technical.RhFinger, out var finger) ? finger : RightHand.None,
        };
    }

    /// <summary>Assigns new fingers after a shift, because open strings may now need one. Each fret has its own finger.</summary>
    private static List<PlayStep> HeldAnew(List<PlayStep> steps)
    {
        var frets = steps.SelectMany(step => step.Notes).Select(note => note.fret).ToList();
        var hand = Math.Max(1, frets.Min());
        return [.. steps.Select(step => step with { Notes = [.. step.Notes.Select(note => note with { lhFinger = note.fret == 0 ? "" : Math.Min(note.fret - hand + 1, 4).ToString() })], HandPosition = hand })];
    }

    /// <summary>The tempo of the first measure that is faster than usual, or else that of the last one.</summary>
    private static int TempoOf(MusicSheet sheet)
    {
        var tempos = sheet.Rehearsals.SelectMany(section => section.Measures).Select(measure => measure.Tempo).ToList();
        return tempos.Find(tempo => tempo > UsualTempo) is var faster and > 0 ? faster : tempos.LastOrDefault(UsualTempo);
    }
}
