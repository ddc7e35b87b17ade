namespace Quenta.Compiler;

/// <summary>Piano finger exercises, with one method per kind. Their drills get longer, and the last one is the whole exercise.</summary>
public static class PianoExercises
{
    // A key for the right hand, with the fingers of both hands; the left hand plays it an octave lower.
    private readonly record struct Key(int Pitch, int Right, int Left);

    public static Piece Make(Order order)
    {
        var scale = Scale.Parse(order.Plan["scale"] is { Length: > 0 } given ? given : "C");
        var figures = order.Plan.Kind switch
        {
            "fingers" => Fingers(order, scale),
            "five" => [.. Rise(scale, 4).Select(hand => new[] { hand[0], hand[1], hand[2], hand[3], hand[4], hand[3], hand[2], hand[1] })],
            "thirds" => [.. Rise(scale, 4).Select(hand => new[] { hand[0], hand[2], hand[1], hand[3], hand[2], hand[4], hand[3], hand[1] })],
            "triads" => Triads(scale, chord => [chord[0], chord[1], chord[2], chord[1], chord[0], chord[1], chord[2], chord[1]]),
            "octave" => Octave(scale, order.Level >= 8 ? 2 : 1),
            "arpeggios" => Triads(scale, chord => Arpeggio(chord[0], chord[1] with { Right = 2, Left = 4 }, chord[2] with { Right = 3, Left = 2 })),
            "chromatic" => Chromatic(scale.Tonic),
            "blocks" => Triads(scale, chord => order.Plan.Has("near") ? Near(chord, scale) : chord),
            _ => throw new FormatException($"No exercise \"{order.Plan.Kind}\" for the piano."),
        };
        var isBlock = order.Plan.Kind == "blocks";
        var length = isBlock ? Score.Quarter * 2 : order.Level < 6 || order.Plan.Kind == "fingers" ? Score.Quarter : Score.Quarter / 2;
        var hands = order.Plan["hands"] is { Length: > 0 } named ? named : "right";
        var steps = Math.Max(3, order.Drills);
        Score[] drills = [.. Enumerable.Range(1, steps).Select(i => Play(figures[..Math.Max(1, figures.Length * i / steps)]))];
        return new(order.Number, order.Level, order.Instrument, order.Title, new(drills[^1], drills)) { IsMinor = scale.IsMinor };

        Score Play(Key[][] parts)
        {
            Key[] line = [.. parts.SelectMany(part => part)];
            // A figure returns to its first note.
            if (line[^1].Pitch != line[0].Pitch) line = [.. line, line[0]];
            Key[][] onsets = isBlock ? parts : [.. line.Select(key => new[] { key })];
            var bar = Meter.Common.Bar;
            var end = (onsets.Length * length + bar - 1) / bar * bar;
            return new(Meter.Common, order.Plan.Number("tempo", 60 + 5 * order.Level), [.. onsets.Select((keys, i) =>
                new Onset(i * length, [.. Both(keys, i == onsets.Length - 1 ? end - i * length : length).OrderBy(note => note.Pitch)]))], end);
        }

        IEnumerable<Note> Both(Key[] keys, int ring)
        {
            foreach (var key in keys)
            {
                if (hands != "left") yield return new(key.Pitch, ring) { Hand = 1, Finger = key.Right };
                if (hands != "right") yield return new(key.Pitch - 12, ring) { Hand = 2, Finger = key.Left };
            }
        }
    }

    // The keys of a scale, upward from the tonic near middle C.
    private static int[] Steps(Scale scale, int count)
    {
        var tonic = 60 + scale.Tonic - (scale.Tonic > 7 ? 12 : 0);
        return [.. Enumerable.Range(0, count).Select(i => tonic + scale.Steps[i % scale.Steps.Count] + 12 * (i / scale.Steps.Count))];
    }

    // The five-finger position on one step of the scale after the other.
    private static Key[][] Rise(Scale scale, int hands)
    {
        var steps = Steps(scale, hands + 4);
        return [.. Enumerable.Range(0, hands).Select(from => Enumerable.Range(0, 5).Select(i => new Key(steps[from + i], i + 1, 5 - i)).ToArray())];
    }

    // The three main chords and back: I IV V I, all close together. In minor, the V has a major third, to lead back.
    private static Key[][] Triads(Scale scale, Func<Key[], Key[]> figure)
    {
        var steps = Steps(scale.Kind == "minor" ? scale with { Kind = "harmonic minor" } : scale, 10);
        return [.. new[] { 0, 3, 4, 0 }.Select(root => figure([new(steps[root], 1, 5), new(steps[root + 2], 3, 3), new(steps[root + 4], 5, 1)]))];
    }

    // The notes of the chord in the inversion that the hand reaches without leaving the tonic.
    private static Key[] Near(Key[] chord, Scale scale)
    {
        var highest = Steps(scale, 6)[^1];
        int[] tones = [.. chord.Select(key => key.Pitch > highest ? key.Pitch - 12 : key.Pitch).Order()];
        return [new(tones[0], 1, 5), new(tones[1], tones[2] - tones[1] > 4 ? 2 : 3, tones[1] - tones[0] > 4 ? 2 : 3), new(tones[2], 5, 1)];
    }

    private static Key[] Arpeggio(Key root, Key third, Key fifth) => [root, third, fifth, new(root.Pitch + 12, 5, 1), fifth, third, root, third];

    private static Key[][] Octave(Scale scale, int octaves)
    {
        // Upward from the tonic, so that the thumb never plays a black key.
        var (right, left) = scale.Tonic switch
        {
            0 or 2 or 4 or 7 or 9 => ("1231234", "1432132"),
            3 => ("3123412", "3214321"),
            5 => ("1234123", "1432132"),
            _ => throw new FormatException($"No fingers for a scale on {Tone.Name(scale.Tonic)}."),
        };
        Key[] up = [.. Steps(scale, 7 * octaves + 1).Select((pitch, i) => new Key(pitch, right[i % 7] - '0', left[i % 7] - '0'))];
        // At both ends the thumb doesn't have to pass under.
        up[0] = up[0] with { Left = up[1].Left + 1 };
        up[^1] = up[^1] with { Right = up[^2].Right + 1 };
        return [.. Line.UpAndDown(up).Chunk(4)];
    }

    private static Key[][] Chromatic(int tonic)
    {
        Key[] up = [.. Enumerable.Range(60 + (tonic > 7 ? tonic - 12 : tonic), 13).Select(pitch => Tone.Name(pitch).Length > 1 ? new Key(pitch, 3, 3)
            : new(pitch, Tone.Of(pitch) is 0 or 5 ? 2 : 1, Tone.Of(pitch) is 4 or 11 ? 2 : 1))];
        up[0] = up[0] with { Right = 1 };
        return [.. Line.UpAndDown(up).Chunk(4)];
    }

    // The hand stays in place, and the fingers play in changing order.
    private static Key[][] Fingers(Order order, Scale scale)
    {
        var hand = Rise(scale, 1)[0];
        IReadOnlyList<int> fingers = [.. order.Plan["fingers"].Split(' ').Select(int.Parse)];
        var dice = new Dice(order.Number);
        return [.. Enumerable.Range(0, Math.Max(4, order.Drills)).Select<int, Key[]>(round =>
        {
            if (round == 0) return [.. Enumerable.Repeat(Line.UpAndDown(fingers).SkipLast(1), 2).SelectMany(finger => finger).Take(fingers.Count > 4 ? 8 : 4).Select(finger => hand[finger - 1])];
            var row = new List<Key> { hand[dice.Pick(fingers) - 1] };
            while (row.Count < 4)
                if (hand[dice.Pick(fingers) - 1] is var next && next != row[^1]) row.Add(next);
            return [.. row];
        })];
    }
}
