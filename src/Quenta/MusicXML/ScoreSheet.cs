using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.MusicXML;

/// <summary>Makes a score playable.</summary>
public sealed class ScoreSheet
{
    private const int MostMeasures = 3000;
    private const int MostNotes = 50_000;
    private const int ShortestBeat = 32;
    private const int LowestKey = 21;
    private const int HighestKey = 108;

    /// <summary>Of a quarter note: triplets don't always come out even.</summary>
    private const double Rounding = .05;

    private readonly Func<IEnumerable<Note>, IEnumerable<(Note Note, Pitch Pitch, Technical Technical)>> _place;
    private readonly List<Content.Measure> _played = [];

    /// <summary>By pitch, the notes that may go on, and the quarter note at which they end.</summary>
    private readonly Dictionary<int, (Content.Note Note, double End)> _last = [];

    private double _now;
    private int _notes;

    private ScoreSheet(Measure[] part, Instrument instrument) => _place = instrument == Instrument.Piano ? OnKeys : new NeckPlaces(part).Place;

    /// <summary>The part that suits the instrument best; null when it can play none. Throws an <see cref="InvalidDataException"/> when it is endless.</summary>
    public static MusicSheet? Of(Song score, Instrument instrument)
    {
        var part = score.parts.Where(part => Array.Exists(part, measure => measure.notes.Count > 0))
            .MaxBy(part => instrument == Instrument.Piano ? Array.Exists(part, measure => measure.notes.Exists(note => note.staff > 1)) : NeckPlaces.HasTablature(part));
        if (part is null) return null;
        if (part.Length > MostMeasures) throw TooLong();
        var writer = new ScoreSheet(part, instrument);
        foreach (var measure in PlayOrder.Of(part)) writer.Add(measure);
        if (writer._notes == 0) return null;
        var sheet = new MusicSheet { Instrument = instrument == Instrument.Piano ? "real-piano" : "guitar", DisplayName = score.title };
        sheet.SetRehearsals([new Rehearsal { Id = "r1", Measures = writer._played }]);
        return sheet;
    }

    private void Add(Measure measure)
    {
        var number = _played.Count + 1;
        var isPickup = measure.isPickup && number == 1;
        var (beats, beatType) = isPickup ? (measure.beats, measure.beatType) : MeterOf(measure);
        var length = 4 * measure.divisions * beats / beatType;
        // A pickup belongs to the end of a measure.
        var rest = isPickup ? Math.Max(0, length - measure.length) : 0;
        _played.Add(new Content.Measure
        {
            Id = $"m{number}", Number = number, Beats = beats, BeatType = beatType, Divisions = measure.divisions, Tempo = measure.tempo,
            Voices = [new Voice { PlayEvents = [.. Events(measure, number, rest, length)] }],
        });
        _now += 4.0 * beats / beatType;
        if (_played.Count > MostMeasures || _notes > MostNotes) throw TooLong();
    }

    /// <summary>A measure that is divided by a repeat, or ends the piece before a pickup, has fewer beats than are written.</summary>
    private static (int Beats, int BeatType) MeterOf(Measure measure)
    {
        if (measure.length > 0)
            for (var type = measure.beatType; type <= ShortestBeat; type *= 2)
                if (measure.length * type % (4 * measure.divisions) == 0 && measure.length * type / (4 * measure.divisions) is <= Measure.MostBeats and var beats)
                    return (beats, type);
        return (measure.beats, measure.beatType);
    }

    private IEnumerable<PlayEvent> Events(Measure measure, int number, int rest, int length)
    {
        var chords = new Queue<Chord>(measure.chords);
        foreach (var together in measure.notes.Where(note => rest + note.time < length).GroupBy(note => note.time).OrderBy(group => group.Key))
        {
            Chord? chord = null;
            while (chords.TryPeek(out var next) && next.time <= together.Key) chord = chords.Dequeue();
            var start = rest + together.Key;
            yield return new PlayEvent
            {
                Id = $"m{number}.{start}", Offset = start, Harmony = chord is null ? null : new Harmony { Chord = RichText.Escape(chord.name) },
                Notes = [.. _place(together).Select(placed => Make(placed.Note, placed.Pitch, placed.Technical, $"m{number}.{start}", _now + (double)start / measure.divisions, measure.divisions))],
            };
        }
    }

    private Content.Note Make(Note note, Pitch pitch, Technical technical, string place, double start, int divisions)
    {
        _notes++;
        var made = new Content.Note { Id = $"{place}.{pitch.PitchNumber}", Duration = note.duration, Pitch = pitch, Technical = technical };
        if (note.isTied && _last.TryGetValue(pitch.PitchNumber, out var last) && Math.Abs(last.End - start) < Rounding) last.Note.Tie = new NoteRef { Id = made.Id };
        _last[pitch.PitchNumber] = (made, start + (double)note.duration / divisions);
        return made;
    }

    private static IEnumerable<(Note, Pitch, Technical)> OnKeys(IEnumerable<Note> together) =>
        from note in together.DistinctBy(note => note.pitch)
        where note.pitch is >= LowestKey and <= HighestKey
        select (note, new Pitch { PitchNumber = note.pitch, Alter = note.alter }, new Technical { HandNumber = note.staff > 1 ? 2 : 1, Finger = note.finger });

    private static InvalidDataException TooLong() => new("It is too long.");
}
