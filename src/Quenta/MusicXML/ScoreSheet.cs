using Quenta.Content;

namespace Quenta.MusicXML;

/// <summary>Makes a score playable.</summary>
public static class ScoreSheet
{
    private const int UsualTempo = 120;

    /// <summary>The first part that has notes for the guitar; null when there is none.</summary>
    public static MusicSheet? Of(Song score)
    {
        if (Array.Find(score.parts, part => Array.Exists(part, measure => measure.notes.Count > 0)) is not { } part) return null;
        var played = new List<Content.Measure>();
        var last = new Dictionary<int, Content.Note>();
        // What a measure doesn't say holds on from the one before.
        var (beats, beatType, divisions, tempo) = (4, 4, 1, UsualTempo);
        foreach (var measure in part)
        {
            if (measure.beats > 0) beats = measure.beats;
            if (measure.beatType > 0) beatType = measure.beatType;
            if (measure.divisions > 0) divisions = measure.divisions;
            if (measure.tempo > 0) tempo = measure.tempo;
            var number = played.Count + 1;
            played.Add(new Content.Measure
            {
                Id = $"m{number}", Number = number, Beats = beats, BeatType = beatType, Divisions = divisions, Tempo = tempo,
                Voices = [new Voice { PlayEvents = [.. Events(measure, number, played.Count == 0 && measure.isPickup ? 4 * beats * divisions / beatType : 0, last)] }],
            });
        }
        var sheet = new MusicSheet { Instrument = "guitar", DisplayName = score.title };
        sheet.SetRehearsals([new Rehearsal { Id = "r1", Measures = played }]);
        return sheet;
    }

    /// <param name="fullLength">Of a pickup, whose notes belong to the end of a measure; else 0.</param>
    private static IEnumerable<PlayEvent> Events(Measure measure, int number, int fullLength, Dictionary<int, Content.Note> last)
    {
        var rest = Math.Max(0, fullLength - measure.notes.Select(note => note.time + note.duration).DefaultIfEmpty(fullLength).Max());
        var chords = new Queue<Chord>(measure.chords);
        foreach (var together in measure.notes.GroupBy(note => note.time).OrderBy(group => group.Key))
        {
            Chord? chord = null;
            while (chords.TryPeek(out var next) && next.time <= together.Key) chord = chords.Dequeue();
            yield return new PlayEvent
            {
                Id = $"m{number}.{together.Key}", Offset = rest + together.Key,
                Harmony = chord is null ? null : new Harmony { Chord = chord.name },
                // Two voices may meet on a string.
                Notes = [.. together.DistinctBy(note => note.stringNumber).Select(note => Make(note, $"m{number}.{note.time}.{note.stringNumber}", last))],
            };
        }
    }

    private static Content.Note Make(Note note, string id, Dictionary<int, Content.Note> last)
    {
        var line = note.stringNumber - 1;
        var made = new Content.Note
        {
            Id = id, Duration = note.duration,
            Pitch = new Pitch { PitchNumber = Technical.OpenStrings[line] + note.fretNumber },
            Technical = new Technical { StringNumber = line, Fret = note.fretNumber },
        };
        if (note.isTied && last.TryGetValue(line, out var before) && before.Technical.Fret == note.fretNumber) before.Tie = new NoteRef { Id = id };
        return last[line] = made;
    }
}
