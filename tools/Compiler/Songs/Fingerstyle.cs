namespace Quenta.Compiler;

/// <summary>A tune for one guitar alone: the fingers play the melody, the thumb its basses, and open spaces are filled from the chord.</summary>
public static class Fingerstyle
{
    public static Score Set(Tune tune, IReadOnlyList<Note> melody, ChordBook book, bool isVirtual)
    {
        var onsets = new SortedDictionary<int, List<Note>>();
        for (var i = 0; i < melody.Count; i++)
            onsets[tune.Steps[i].At] = [melody[i] with { Pluck = melody[i].String switch { 1 => 'a', 2 => 'm', 3 => 'i', _ => 'p' } }];

        var half = tune.Meter == Meter.Common ? tune.Meter.Bar / 2 : tune.Meter.Bar;
        for (var at = tune.Chords[0].At; at < tune.Length; at += tune.Meter.Beat)
        {
            var shape = book.Shape(tune.Chords.Last(chord => chord.At <= at).Chord);
            var sounding = onsets.TryGetValue(at, out var now) ? now : [];
            var line = Enumerable.Range(0, melody.Count).Where(i => tune.Steps[i].At <= at && at < tune.Steps[i].At + tune.Steps[i].Length).Select(i => melody[i]).FirstOrDefault();
            // A bass on the strong beats, an inner string on the others while the melody holds a note.
            var isBass = at % half == 0 || tune.Chords.Any(chord => chord.At == at);
            var choices = isBass ? shape.Where(stop => stop.String >= 4) : sounding.Count > 0 || line is null ? [] : shape.Where(stop => stop.String is 2 or 3).Reverse();
            foreach (var stop in choices)
            {
                if (line is not null && (stop.String <= line.String || stop.Pitch >= line.Pitch)) continue;
                if (sounding.Any(note => Clashes(note, stop, isVirtual))) continue;
                var ring = isBass ? half - at % half : tune.Meter.Beat;
                onsets[at] = [stop.Ring(ring) with { Pluck = isBass ? 'p' : stop.String == 2 ? 'm' : 'i' }, .. sounding];
                break;
            }
        }
        var names = tune.Chords.ToDictionary(chord => chord.At, chord => chord.Chord.Symbol);
        return new(tune.Meter, tune.Tempo, [.. onsets.Select(onset => new Onset(onset.Key, onset.Value) { Chord = names.GetValueOrDefault(onset.Key, "") })], tune.Length) { PhraseEnds = tune.PhraseEnds };
    }

    // One finger can't stand in two places; on the screen each fret takes one finger, too.
    private static bool Clashes(Note note, Stop stop, bool isVirtual) =>
        note.Finger > 0 && note.Finger == stop.Finger && note.Fret != stop.Fret || Math.Abs(note.Fret - stop.Fret) > 4 && note.Fret > 0 && stop.Fret > 0
        || isVirtual && (note.Fret == stop.Fret || note.Finger > 0 && note.Finger == stop.Finger);
}
