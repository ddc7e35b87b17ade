using Quenta.Content;

namespace Quenta.MusicXML;

/// <summary>Finds positions for the notes of a part on a guitar in standard tuning.</summary>
internal sealed class NeckPlaces
{
    private const int HighestFret = 19;

    /// <summary>Frets between the first finger and the last.</summary>
    private const int Reach = 4;

    private static readonly int FirstPosition = Technical.OpenStrings[0] + 4;
    private static readonly int Lowest = Technical.OpenStrings[^1];
    private static readonly int Highest = Technical.OpenStrings[0] + HighestFret;

    private readonly bool _hasTablature;

    /// <summary>Semitones to add to the notes of the score.</summary>
    private readonly int _shift;

    public NeckPlaces(Part part)
    {
        var notes = part.measures.SelectMany(measure => measure.notes).ToList();
        _hasTablature = HasTablature(part);
        // With a capo, or with most strings tuned down equally, play at the written positions.
        if (_hasTablature)
            _shift = notes.Where(note => note is { stringNumber: > 0, pitch: > 0 }).GroupBy(note => Written(note) - note.pitch)
                .MaxBy(group => (group.DistinctBy(note => note.stringNumber).Count(), -Math.Abs(group.Key)))?.Key ?? 0;
        // Music for other instruments is moved by octaves, so that most of it fits on the first frets.
        else if (!part.isGuitar && !part.hasGuitarClef)
            _shift = Enumerable.Range(-4, 9).Select(octave => 12 * octave).MinBy(shift =>
                (notes.Count(note => note.pitch + shift is var pitch && (pitch < Lowest || pitch > FirstPosition)), Math.Abs(shift)));
    }

    /// <summary>Only tablature for six strings is useful here.</summary>
    public static bool HasTablature(Part part) =>
        part.measures[^1].strings is 0 or 6 && Array.Exists(part.measures, measure => measure.notes.Exists(note => note.stringNumber is > 0 and <= 6));

    /// <summary>Positions for notes that start together. Notes out of reach are left out.</summary>
    public IEnumerable<(Note Note, Pitch Pitch, Technical Technical)> Place(IEnumerable<Note> together)
    {
        var frets = new int?[Technical.OpenStrings.Length];
        var others = new List<(Note Note, int Pitch)>();
        var playable = together.Where(note => _hasTablature ? note.stringNumber is > 0 and <= 6 : note.pitch > 0);
        foreach (var note in ScoreSheet.OnePerPlace(playable, note => _hasTablature ? (note.stringNumber, note.fretNumber) : (0, note.pitch)))
            if (!_hasTablature || (note.pitch > 0 && note.pitch + _shift != Written(note))) others.Add((note, Within(note.pitch + _shift)));
            // Two voices may use the same string; the first one wins.
            else if (frets[note.stringNumber - 1] is null) yield return Put(note, note.stringNumber - 1, note.fretNumber);
        // The highest note matters most.
        foreach (var (note, pitch) in others.OrderByDescending(other => other.Pitch))
        {
            if (Technical.OpenStrings.Zip(frets).Any(line => line.First + line.Second == pitch)) continue;
            for (var line = 0; line < frets.Length; line++)
                if (frets[line] is null && CanReach(pitch - Technical.OpenStrings[line]))
                {
                    yield return Put(note, line, pitch - Technical.OpenStrings[line]);
                    break;
                }
        }

        bool CanReach(int fret) => fret is >= 0 and <= HighestFret && (fret == 0 || Array.TrueForAll(frets, other => other is null or 0 || Math.Abs(other.Value - fret) <= Reach));

        (Note, Pitch, Technical) Put(Note note, int line, int fret)
        {
            frets[line] = fret;
            return (note, new Pitch { PitchNumber = Technical.OpenStrings[line] + fret }, new Technical { StringNumber = line, Fret = fret });
        }
    }

    private static int Written(Note note) => note.stringNumber > 6 ? 0 : Technical.OpenStrings[note.stringNumber - 1] + note.fretNumber;

    private static int Within(int pitch)
    {
        while (pitch < Lowest) pitch += 12;
        while (pitch > Highest) pitch -= 12;
        return pitch;
    }
}
