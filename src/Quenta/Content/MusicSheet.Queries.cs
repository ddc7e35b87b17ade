namespace Quenta.Content;

/// <summary>Questions about a score. None of them changes it.</summary>
public sealed partial class MusicSheet
{
    private IEnumerable<PlayEvent> PlayEvents =>
        from section in Rehearsals
        from measure in section.Measures
        from voice in measure.Voices
        from playEvent in voice.PlayEvents
        select playEvent;

    private IEnumerable<Note> Notes => PlayEvents.SelectMany(playEvent => playEvent.Notes);

    public MusicSheetInfo GetMusicSheetInfo(bool intervalsAsNoteNames)
    {
        var notes = Notes.ToList();
        var pitches = notes.Select(note => note.Pitch.PitchNumber).ToList();
        var reference = pitches.Find(pitch => pitch != 0);
        return new MusicSheetInfo
        {
            firstRehearsalName = Rehearsals.Find(section => section.Name != "" && section.Measures.Count > 0)?.Name ?? "",
            intervals = string.Join(" ", pitches.Select(pitch => Annotation.getNoteName(pitch, reference, intervalsAsNoteNames, showOctave: true))),
        };
    }

    /// <param name="subFrets">Number of semitones by which all notes are played lower.</param>
    public Spelling GetSpelling(int subFrets = 0) => Spelling.Of(Notes.Select(note => note.Pitch.PitchNumber - subFrets).Where(pitch => pitch >= 0));

    /// <summary>The names of all chords in the order of play, with repetitions.</summary>
    public string[] GetChordProgression()
    {
        var spelling = GetSpelling();
        return PlayEvents.Where(playEvent => playEvent.Harmony is { Chord: not "" })
            .Select(playEvent => spelling.ChordOf(playEvent.Harmony!.FormattedChordName(playEvent.GetRootNote().Pitch.Name)))
            .ToArray();
    }

    /// <summary>(100, 0) if the score has no notes.</summary>
    public (int Lowest, int Highest) GetMinAndMaxFret() => (Lowest(Notes, note => note.Technical.Fret, 100), Highest(Notes, note => note.Technical.Fret));

    /// <summary>(100, 0) if the score has no notes.</summary>
    public (int Lowest, int Highest) GetMinAndMaxString() => (Lowest(Notes, note => note.Technical.StringNumber, 100), Highest(Notes, note => note.Technical.StringNumber));

    private static int Lowest(IEnumerable<Note> notes, Func<Note, int> value, int most) => notes.Select(value).Append(most).Min();

    private static int Highest(IEnumerable<Note> notes, Func<Note, int> value) => notes.Select(value).Append(0).Max();
}
