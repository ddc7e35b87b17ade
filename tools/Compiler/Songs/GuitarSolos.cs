namespace Quenta.Compiler;

/// <summary>Arranges music written for solo guitar: it keeps the notes, and finds strings and fingers for both hands.</summary>
public static class GuitarSolos
{
    public static Score Set(Tune tune)
    {
        var chords = tune.Steps.GroupBy(step => step.At).Select(chord => chord.ToArray()).ToArray();
        var notes = Repeats.Once(tune, chords, phrases => PolyphonicFingering.Of(phrases, tune.Tempo));
        var last = '\0';
        var onsets = chords.Select((chord, i) =>
        {
            var rings = notes[i].Select(note => note with { Length = Math.Min(note.Length, End(note, i) - chord[0].At) });
            return new Onset(chord[0].At, Plucked([.. rings], ref last));
        });
        return new(tune.Meter, tune.Tempo, [.. onsets], tune.Length) { PhraseEnds = tune.PhraseEnds };

        // A note ends when its string is played again, its finger is needed on another fret, or the hand moves away.
        int End(Note note, int i)
        {
            while (++i < chords.Length)
                if (notes[i].Any(next => next.String == note.String || next.Finger > 0 && note.Finger > 0
                    && (next.Finger == note.Finger ? next.Fret != note.Fret : Math.Abs(next.Fret - next.Finger - note.Fret + note.Finger) > 2))) return chords[i][0].At;
            return int.MaxValue;
        }
    }

    // The thumb plays the three low strings, and each other string has its own finger. In a run on one string, two fingers alternate.
    private static Note[] Plucked(Note[] notes, ref char last)
    {
        var thumb = notes[0].String >= 4 ? 1 : 0;
        var fingers = notes.Length - thumb;
        for (var i = 0; i < notes.Length; i++)
        {
            var pluck = i < thumb ? 'p' : fingers switch
            {
                1 => notes[i].String switch { 1 => 'a', 2 => 'm', _ => 'i' },
                2 when notes[^2].String == 2 || notes[^1].String > 2 => "im"[i - thumb],
                2 => "ia"[i - thumb],
                _ => "pima"[Math.Max(0, 4 - notes.Length + i)],
            };
            if (fingers == 1 && i >= thumb && pluck == last) pluck = pluck == 'm' ? 'i' : 'm';
            notes[i] = notes[i] with { Pluck = pluck };
        }
        last = fingers > 0 ? notes[^1].Pluck : '\0';
        return notes;
    }
}
