namespace Quenta.Compiler;

/// <summary>A tune for one guitar alone: the fingers play the melody, the thumb its basses, and open spaces are filled from the chord.</summary>
public sealed class Fingerstyle(ChordBook book, bool isVirtual)
{
    public Score Set(Tune tune, IReadOnlyList<Note> notes)
    {
        var melody = tune.Steps.Select((step, i) => Held(notes[i], ChordAt(tune, step.At))).ToArray();
        var isAlone = melody.Select(_ => true).ToArray();
        var below = new SortedDictionary<int, Note>();

        var half = tune.Meter == Meter.Common ? tune.Meter.Bar / 2 : tune.Meter.Bar;
        for (var at = tune.Chords[0].At; at < tune.Length; at += tune.Meter.Beat)
        {
            var i = Enumerable.Range(0, melody.Length).FirstOrDefault(i => tune.Steps[i].At <= at && at < tune.Steps[i].At + tune.Steps[i].Length, -1);
            var line = i < 0 ? null : melody[i];
            // A bass on the strong beats; on the others an inner string while the melody holds a note, the higher one first.
            var isBass = at % half == 0 || tune.Chords.Any(chord => chord.At == at);
            if (!isBass && (line is null || tune.Steps[i].At == at)) continue;
            var inner = i >= 0 && (at - tune.Steps[i].At) / tune.Meter.Beat % 2 == 1 ? 2 : 3;
            var chord = ChordAt(tune, at);
            // The chord's root carries it best; else open strings, then what lies under the hand.
            var open = book.Shape(chord);
            var stop = open.Where(stop => stop.Fret == 0).Concat(Shape(chord, line)).Concat(open).Where(stop => isBass ? stop.String >= 4 : stop.String is 2 or 3)
                .Where(stop => line is null || stop.String > line.String && stop.Pitch < line.Pitch && !Clashes(line, stop))
                .OrderBy(stop => isBass ? Tone.Of(stop.Pitch - chord.Root) : Math.Abs(stop.String - inner)).Cast<Stop?>().FirstOrDefault();
            if (stop is not { } found) continue;
            below[at] = found.Ring(isBass ? half - at % half : tune.Meter.Beat) with { Pluck = isBass ? 'p' : found.String == 2 ? 'm' : 'i' };
            if (line is null || found.Fret == 0) continue;
            isAlone[i] = false;
            // Side by side on one fret, the higher string takes the next finger.
            if (found.Fret == line.Fret && found.Finger == line.Finger && line.Finger is 2 or 3) melody[i] = line with { Finger = line.Finger + 1 };
        }

        // Where nothing else is held down, the fingers are free.
        var above = melody.Select((note, i) => isAlone[i] ? note with { Finger = notes[i].Finger } : note).Zip(tune.Steps, (note, step) => (step.At, Note: note));
        var names = tune.Chords.ToDictionary(chord => chord.At, chord => chord.Chord.Symbol);
        var onsets = below.Select(sound => (At: sound.Key, Note: sound.Value)).Concat(above).GroupBy(sound => sound.At, sound => sound.Note).OrderBy(onset => onset.Key);
        return new(tune.Meter, tune.Tempo, [.. onsets.Select(onset => new Onset(onset.Key, [.. onset]) { Chord = names.GetValueOrDefault(onset.Key, "") })], tune.Length) { PhraseEnds = tune.PhraseEnds };
    }

    private static Chord ChordAt(Tune tune, int at) => tune.Chords.LastOrDefault(chord => chord.At <= at, tune.Chords[0]).Chord;

    // Up the neck the hand holds the chord below the melody's note, if one lies there.
    private IReadOnlyList<Stop> Shape(Chord chord, Note? line)
    {
        var barred = line is { Fret: > 4 } ? book.Barred(chord, line.Fret - Reach(line)) : null;
        return barred?.Min(stop => stop.Fret) <= line?.Fret ? barred! : book.Shape(chord);
    }

    private Note Held(Note note, Chord chord) => note with
    {
        Pluck = note.String switch { 1 => 'a', 2 => 'm', 3 => 'i', _ => 'p' },
        Finger = note.Fret > 4 ? Math.Clamp(note.Fret - Shape(chord, note).Where(stop => stop.Fret > 0).Min(stop => stop.Fret) + 1, 1, 4) : note.Finger,
    };

    // The frets get narrower.
    private static int Reach(Note line) => line.Fret > 9 ? 4 : 3;

    // No finger stands in two places, they don't cross, and the hand reaches only so far; on the screen each fret takes one finger.
    private bool Clashes(Note line, Stop stop) =>
        line.Fret > 0 && stop.Fret > 0 && (Math.Abs(line.Fret - stop.Fret) > Reach(line) || line.Fret != stop.Fret && Math.Sign(line.Fret - stop.Fret) != Math.Sign(line.Finger - stop.Finger))
        || isVirtual && (line.Fret == stop.Fret || line.Finger > 0 && line.Finger == stop.Finger);
}
