namespace Quenta.Compiler;

/// <summary>
/// Finds the fingering for one hand in music with several voices: each finger is close to its key, a held key keeps its finger, and
/// the thumb passes under when a line continues.
/// </summary>
public static class PianoFingering
{
    private readonly record struct Held(int Key, bool IsBlack, int Until);

    /// <summary>The last key of each finger.</summary>
    private readonly record struct Hand(Held Thumb, Held Second, Held Third, Held Fourth, Held Fifth, int Top)
    {
        public Held this[int finger] => finger switch { 1 => Thumb, 2 => Second, 3 => Third, 4 => Fourth, _ => Fifth };

        public Hand Press(int finger, Held key) => finger switch
        {
            1 => this with { Thumb = key },
            2 => this with { Second = key },
            3 => this with { Third = key },
            4 => this with { Fourth = key },
            _ => this with { Fifth = key },
        };
    }

    /// <param name="chords">The notes played together, in order of time; each group from the lowest note to the highest.</param>
    public static IReadOnlyList<int[]> Of(IReadOnlyList<Step[]> chords, bool isLeft)
    {
        // The left hand is treated as a mirrored right hand.
        var keys = chords.Select(chord =>
        {
            var held = chord.Select(step => new Held(isLeft ? -Key(step.Pitch) : Key(step.Pitch), Tone.Name(step.Pitch).Length > 1, step.At + step.Length)).ToArray();
            if (isLeft) Array.Reverse(held);
            return held;
        }).ToArray();
        var fingers = Beam.Through([.. keys.Select(chord => Choices(chord.Length))], default(Hand),
            (hand, choice, i) => Effort(hand, keys[i], choice, chords[i][0].At, i == 0),
            (hand, choice, i) => choice.Zip(keys[i]).Aggregate(hand with { Top = choice[^1] }, (moved, press) => moved.Press(press.First, press.Second)));
        return isLeft ? [.. fingers.Select(choice => choice.Reverse().ToArray())] : fingers;
    }

    /// <summary>White keys from the lowest one; a black key counts as the white one below it.</summary>
    public static int Key(int pitch) => pitch / 12 * 7 + Tone.Of(pitch) switch { 0 or 1 => 0, 2 or 3 => 1, 4 => 2, 5 or 6 => 3, 7 or 8 => 4, 9 or 10 => 5, _ => 6 };

    private static readonly int[][][] Sets = [.. Enumerable.Range(0, 6).Select(count => Enumerable.Range(0, 32)
        .Select(bits => Enumerable.Range(1, 5).Where(finger => (bits >> finger - 1 & 1) == 1).ToArray()).Where(fingers => fingers.Length == count).ToArray())];

    // With more than five keys, the thumb takes two.
    private static int[][] Choices(int keys) => keys <= 5 ? Sets[keys] : [[.. Enumerable.Repeat(1, keys - 4), 2, 3, 4, 5]];

    private static double Effort(Hand hand, Held[] keys, int[] fingers, int now, bool isFirst)
    {
        var cost = 0.0;
        for (var i = 0; i < keys.Length; i++)
        {
            var (key, finger) = (keys[i], fingers[i]);
            if (key.IsBlack && finger is 1 or 5) cost += finger == 1 ? 0.6 : 0.4;
            if (i > 0) cost += Span(keys[i - 1], key, fingers[i - 1], finger);
            // Held keys keep their fingers, and stay on their side.
            for (var other = 1; other <= 5; other++)
            {
                var held = hand[other];
                // Keys too far away are held by the pedal.
                if (held.Until <= now || Math.Abs(held.Key - key.Key) > 9 || keys.Any(struck => struck.Key == held.Key && struck.IsBlack == held.IsBlack)) continue;
                if (other == finger) cost += 3;
                else cost += other < finger ? Span(held, key, other, finger) : Span(key, held, finger, other);
            }
        }
        if (isFirst) return cost;

        // The outer voice leads, and the rest of the hand follows. The hand is lifted for a leap, and between two full chords.
        var way = keys[^1].Key - hand[hand.Top].Key;
        var reach = Reach(way, hand.Top, fingers[^1]);
        return cost + (Math.Abs(way) > 4 ? Math.Min(1.5, reach) + (way > 0 ? 5 - fingers[^1] : 0) * 0.15 : keys.Length > 2 ? Math.Min(1, reach) : reach);
    }

    /// <summary>The cost of going from one finger to another across this many white keys.</summary>
    public static double Reach(int keys, int from, int to)
    {
        if (keys == 0) return from == to ? 0 : 1;
        var passes = keys > 0 && to == 1 && from is 2 or 3 or 4 || keys < 0 && from == 1 && to is 2 or 3 or 4;
        if (passes) return Math.Abs(keys) > 1 ? 4 : from + to == 4 ? 1.2 : 1.4;
        if (Math.Sign(to - from) != Math.Sign(keys)) return 8;
        return Math.Abs(keys - (to - from)) * 0.7;
    }

    // For two keys held together: adjacent fingers go on adjacent keys, and the thumb can stretch the most.
    private static double Span(Held low, Held high, int from, int to)
    {
        var keys = high.Key - low.Key;
        if (from == to) return Math.Abs(keys) <= 1 ? 1 : 20;
        if (keys < 0) return 12;
        var own = to - from;
        var spread = keys - own;
        return spread <= 0 ? -spread * 1.2 : Math.Max(0, spread - (from == 1 ? 1 + own / 2 : 0)) * (from == 1 ? 0.5 : 1.3);
    }
}
