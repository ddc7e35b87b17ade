namespace Quenta.Compiler;

/// <summary>A tune for solo guitar: the fingers play the melody, the thumb plays bass notes, and chord notes fill the gaps.</summary>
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
            // A bass note on the strong beats. On the others, an inner string while the melody holds a note, the higher one first.
            var isBass = at % half == 0 || tune.Chords.Any(chord => chord.At == at);
            if (!isBass && (line is null || tune.Steps[i].At == at)) continue;
            var inner = i >= 0 && (at - tune.Steps[i].At) / tune.Meter.Beat % 2 == 1 ? 2 : 3;
            var chord = ChordAt(tune, at);
            // Prefer the chord's root, then open strings, then notes within reach of the hand.
            var open = book.Shape(chord);
            var stop = open.Where(stop => stop.Fret == 0).Concat(Shape(chord, line)).Concat(open).Where(stop => isBass ? stop.String >= 4 : stop.String is 2 or 3)
                .Where(stop => line is null || stop.String > line.String && stop.Pitch < line.Pitch && !Clashes(line, stop))
                .OrderBy(stop => isBass ? Tone.Of(stop.Pitch - chord.Root) : Math.Abs(stop.String - inner)).Cast<Stop?>().FirstOrDefault();
            if (stop is not { } found) continue;
            var length = isBass ? half - at % half : tune.Meter.Beat;
            // While the string rings, its finger isn't free for the melody. Near the nut, each fret can have its own finger.
            var during = Enumerable.Range(0, melody.Length).Where(next => tune.Steps[next].At < at + length && tune.Steps[next].At + tune.Steps[next].Length > at).ToArray();
            if (found.Fret is > 0 and <= 4 && during.All(next => melody[next].Fret <= 4) && during.Any(next => melody[next].Fret != found.Fret && melody[next].Finger == found.Finger))
                found = found with { Finger = found.Fret };
            below[at] = found.Ring(length) with { Pluck = isBass ? 'p' : found.String == 2 ? 'm' : 'i' };
            if (found.Fret == 0) continue;
            if (line is not null) isAlone[i] = false;
            // For two strings on the same fret, the higher one gets the next finger.
            if (found.Finger is not (2 or 3)) continue;
            foreach (var next in during.Where(next => melody[next].Fret == found.Fret && melody[next].Finger == found.Finger))
                (melody[next], isAlone[next]) = (melody[next] with { Finger = found.Finger + 1 }, false);
        }

        // If nothing else is fretted, the melody keeps its own fingering.
        var above = melody.Select((note, i) => isAlone[i] ? note with { Finger = notes[i].Finger } : note).Zip(tune.Steps, (note, step) => (step.At, Note: note));
        var names = tune.Chords.ToDictionary(chord => chord.At, chord => chord.Chord.Symbol);
        var onsets = below.Select(sound => (At: sound.Key, Note: sound.Value)).Concat(above).GroupBy(sound => sound.At, sound => sound.Note).OrderBy(onset => onset.Key);
        return new(tune.Meter, tune.Tempo, [.. onsets.Select(onset => new Onset(onset.Key, [.. onset]) { Chord = names.GetValueOrDefault(onset.Key, "") })], tune.Length) { PhraseEnds = tune.PhraseEnds };
    }

    private static Chord ChordAt(Tune tune, int at) => tune.Chords.LastOrDefault(chord => chord.At <= at, tune.Chords[0]).Chord;

    // High on the neck, the hand holds the chord below the melody's note, if there is one.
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

    // A finger can't be in two places, fingers don't cross, and the hand's reach is limited; on-screen, each fret has one finger.
    private bool Clashes(Note line, Stop stop) =>
        line.Fret > 0 && stop.Fret > 0 && (Math.Abs(line.Fret - stop.Fret) > Reach(line) || line.Fret != stop.Fret && Math.Sign(line.Fret - stop.Fret) != Math.Sign(line.Finger - stop.Finger))
        || isVirtual && (line.Fret == stop.Fret || line.Finger > 0 && line.Finger == stop.Finger);
}
