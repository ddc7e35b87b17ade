using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.MusicXML;

/// <summary>Converts a score to a playable sheet.</summary>
public sealed class ScoreSheet
{
    internal const int MostMeasures = 3000;
    private const int MostNotes = 50_000;
    private const int MostBeats = 100_000;
    private const int ShortestBeat = 32;
    private const int LowestKey = 21;
    private const int HighestKey = 108;

    /// <summary>In quarter notes: triplets don't always add up exactly. Less than the shortest beat.</summary>
    private const double Rounding = .1;

    private readonly Func<IEnumerable<Note>, IEnumerable<(Note Note, Pitch Pitch, Technical Technical)>> _place;
    private readonly List<Content.Measure> _played = [];

    /// <summary>For each pitch, the note that lasts longest, and the time when it ends, in quarter notes.</summary>
    private readonly Dictionary<int, (Content.Note Note, double End)> _last = [];

    private double _now;
    private int _notes;
    private int _beats;

    private ScoreSheet(Part part, Instrument instrument) => _place = instrument == Instrument.Piano ? OnKeys : new NeckPlaces(part).Place;

    /// <summary>
    /// Uses the part that suits the instrument best; null if there is none. Throws a <see cref="TooLongException"/> if there is
    /// too much music.
    /// </summary>
    public static MusicSheet? Of(Song score, Instrument instrument)
    {
        var part = score.parts.Where(part => Array.Exists(part.measures, measure => measure.notes.Count > 0)).MaxBy(part => Suits(part, instrument));
        if (part is null) return null;
        var writer = new ScoreSheet(part, instrument);
        foreach (var measure in PlayOrder.Of(part.measures)) writer.Add(measure);
        if (writer._notes == 0) return null;
        var sheet = new MusicSheet { Instrument = instrument == Instrument.Piano ? "real-piano" : "guitar", DisplayName = score.title };
        sheet.SetRehearsals([new Rehearsal { Id = "r1", Measures = writer._played }]);
        return sheet;
    }

    /// <summary>Where voices share a key or a fret, the longest note wins. It counts as tied if one of them is.</summary>
    internal static IEnumerable<Note> OnePerPlace<T>(IEnumerable<Note> together, Func<Note, T> place) =>
        together.GroupBy(place).Select(same => same.MaxBy(note => note.duration)! with { isTied = same.Any(note => note.isTied) });

    private static int Suits(Part part, Instrument instrument) => instrument == Instrument.Piano
        ? (part.isKeyboard ? 2 : 0) + (part.hasTwoStaves ? 1 : 0)
        : NeckPlaces.HasTablature(part) ? 2 : part.isGuitar ? 1 : 0;

    private void Add(Measure measure)
    {
        if (measure.isPickup && _played.Count == 0)
        {
            // A pickup is the end of a measure.
            Add(measure, measure.length - 4 * measure.divisions * measure.beats / measure.beatType, measure.length, measure.tempo);
            return;
        }
        // A measure of the sheet has one tempo, so another one continues it from the beat where the tempo changes.
        var (from, tempo) = (0, measure.tempo);
        var beat = Math.Max(1, 4 * measure.divisions / measure.beatType);
        foreach (var (time, next) in measure.tempoChanges)
        {
            var to = (int)Math.Round((double)time / beat) * beat;
            if (to >= measure.length - Rounding * measure.divisions) break;
            if (to > from) Add(measure, from, to, tempo);
            (from, tempo) = (to, next);
        }
        Add(measure, from, measure.length, tempo);
    }

    private void Add(Measure measure, int from, int to, int tempo)
    {
        var number = _played.Count + 1;
        var (beats, beatType) = MeterOf(measure, from, to);
        _beats += beats;
        if (number > MostMeasures || _beats > MostBeats || _notes > MostNotes) throw new TooLongException("It is too long.");
        _played.Add(new Content.Measure
        {
            Id = $"m{number}", Number = number, Beats = beats, BeatType = beatType, Divisions = measure.divisions, Tempo = tempo, Continues = from > 0,
            Voices = [new Voice { PlayEvents = [.. Events(measure, number, from, to)] }],
        });
        _now += 4.0 * beats / beatType;
    }

    /// <summary>
    /// A measure that is split by a repeat, or that completes a pickup at the end of the piece, has fewer beats than written; a
    /// measure in free time has more. A measure that ends within a beat is extended to the full beat.
    /// </summary>
    private static (int Beats, int BeatType) MeterOf(Measure measure, int from, int to)
    {
        var length = to - from;
        if (length == 0) return (measure.beats, measure.beatType);
        for (var type = measure.beatType; type <= ShortestBeat; type *= 2)
            if ((long)length * type % (4 * measure.divisions) == 0)
                return ((int)((long)length * type / (4 * measure.divisions)), type);
        // A note that starts in the last moment needs its beat. Otherwise it would cover the first note of the next measure.
        var end = Math.Max(length - Rounding * measure.divisions, measure.notes.Select(note => note.time - from).Append(0).Max() + 1);
        return ((int)Math.Ceiling(end * measure.beatType / (4 * measure.divisions)), measure.beatType);
    }

    private IEnumerable<PlayEvent> Events(Measure measure, int number, int from, int to)
    {
        var notes = measure.notes.ToLookup(note => note.time);
        var chords = measure.chords.ToLookup(chord => chord.time);
        // A chord may change while a note is held.
        foreach (var time in notes.Select(together => together.Key).Union(chords.Select(together => together.Key)).Where(time => time >= from && (time < to || to == measure.length)).Order())
        {
            var start = time - from;
            var made = new PlayEvent { Id = $"m{number}.{start}", Offset = start };
            foreach (var (note, pitch, technical) in _place(notes[time]))
                if (Make(note, pitch, technical, made.Id, _now + (double)start / measure.divisions, measure.divisions) is { } struck)
                    made.Notes.Add(struck);
            if (chords[time].LastOrDefault() is { } chord) made.Harmony = new Harmony { Chord = ChordName.Mark(RichText.Escape(chord.name)) };
            if (made.Notes.Count > 0 || made.Harmony is not null) yield return made;
        }
    }

    /// <summary>Null if the note only extends one that is still held.</summary>
    private Content.Note? Make(Note note, Pitch pitch, Technical technical, string place, double start, int divisions)
    {
        var end = start + (double)note.duration / divisions;
        var isHeld = _last.TryGetValue(pitch.PitchNumber, out var last) && last.End > start - Rounding;
        if (isHeld && note.isTied && last.End > start + Rounding)
        {
            if (end <= last.End) return null;
            last.Note.Duration += (int)Math.Round((end - last.End) * divisions);
            _last[pitch.PitchNumber] = (last.Note, end);
            return null;
        }
        _notes++;
        var made = new Content.Note { Id = $"{place}.{pitch.PitchNumber}", Duration = note.duration, Pitch = pitch, Technical = technical };
        if (isHeld && note.isTied) last.Note.Tie = new NoteRef { Id = made.Id };
        if (!isHeld || end >= last.End) _last[pitch.PitchNumber] = (made, end);
        return made;
    }

    private static IEnumerable<(Note, Pitch, Technical)> OnKeys(IEnumerable<Note> together) =>
        from note in OnePerPlace(together, note => note.pitch)
        where note.pitch is >= LowestKey and <= HighestKey
        select (note, new Pitch { PitchNumber = note.pitch, Alter = note.alter }, new Technical { HandNumber = note.staff > 1 ? 2 : 1, Finger = note.finger });
}
