namespace Quenta.Compiler;

/// <summary>A tune for one guitar alone: the fingers play the melody, the thumb its basses, and open spaces are filled from the chord.</summary>
public sealed class Fingerstyle(ChordBook book, bool isVirtual)
{
    private const int Reach = 3;

    public Score Set(Tune tune, IReadOnlyList<Note> notes)
    {
        var melody = tune.Steps.Select((step, i) => Held(notes[i], ChordAt(tune, step.At))).ToArray();
        var onsets = new SortedDictionary<int, List<Note>>();
        for (var n = 0; n < melody.Length; n++) onsets[tune.Steps[n].At] = [melody[n]];

        var half = tune.Meter == Meter.Common ? tune.Meter.Bar / 2 : tune.Meter.Bar;
        for (var at = tune.Chords[0].At; at < tune.Length; at += tune.Meter.Beat)
        {
            var i = Enumerable.Range(0, melody.Length).FirstOrDefault(i => tune.Steps[i].At <= at && at < tune.Steps[i].At + tune.Steps[i].Length, -1);
            var line = i < 0 ? null : melody[i];
            var sounding = onsets.TryGetValue(at, out var now) ? now : [];
            // A bass on the strong beats; on the others an inner string while the melody holds a note, the higher one first.
            var isBass = at % half == 0 || tune.Chords.Any(chord => chord.At == at);
            if (!isBass && (line is null || sounding.Count > 0)) continue;
            var inner = i >= 0 && (at - tune.Steps[i].At) / tune.Meter.Beat % 2 == 1 ? 2 : 3;
            var chord = ChordAt(tune, at);
            // Open strings ring best, then what lies under the hand.
            var open = book.Shape(chord);
            var stop = open.Where(stop => stop.Fret == 0).Concat(Shape(chord, line)).Concat(open).Where(stop => isBass ? stop.String >= 4 : stop.String is 2 or 3)
                .Where(stop => line is null || stop.String > line.String && stop.Pitch < line.Pitch && !Clashes(line, stop))
                .OrderBy(stop => isBass ? 0 : Math.Abs(stop.String - inner)).Cast<Stop?>().FirstOrDefault();
            if (stop is { } found)
                onsets[at] = [found.Ring(isBass ? half - at % half : tune.Meter.Beat) with { Pluck = isBass ? 'p' : found.String == 2 ? 'm' : 'i' }, .. sounding];
        }
        var names = tune.Chords.ToDictionary(chord => chord.At, chord => chord.Chord.Symbol);
        return new(tune.Meter, tune.Tempo, [.. onsets.Select(onset => new Onset(onset.Key, onset.Value) { Chord = names.GetValueOrDefault(onset.Key, "") })], tune.Length) { PhraseEnds = tune.PhraseEnds };
    }

    private static Chord ChordAt(Tune tune, int at) => tune.Chords.LastOrDefault(chord => chord.At <= at, tune.Chords[0]).Chord;

    // Up the neck the hand holds the chord below the melody's note.
    private IReadOnlyList<Stop> Shape(Chord chord, Note? line) => line is { Fret: > Reach + 1 } ? book.Barred(chord, line.Fret - Reach) : book.Shape(chord);

    private Note Held(Note note, Chord chord) => note with
    {
        Pluck = note.String switch { 1 => 'a', 2 => 'm', 3 => 'i', _ => 'p' },
        Finger = note.Fret > Reach + 1 ? Math.Clamp(note.Fret - Shape(chord, note).Min(stop => stop.Fret) + 1, 1, 4) : note.Finger,
    };

    // No finger stands in two places, and the hand reaches only so far; on the screen each fret takes one finger.
    private bool Clashes(Note line, Stop stop) =>
        line.Fret > 0 && stop.Fret > 0 && (Math.Abs(line.Fret - stop.Fret) > Reach || line.Finger == stop.Finger && line.Fret != stop.Fret)
        || isVirtual && (line.Fret == stop.Fret || line.Finger > 0 && line.Finger == stop.Finger);
}
