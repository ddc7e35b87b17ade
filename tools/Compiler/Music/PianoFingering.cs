namespace Quenta.Compiler;

/// <summary>
/// Finds the fingering for one hand, with one or several voices. The hand lies on five neighboring white keys, one for each finger, and
/// moves as little as possible. Held keys keep their fingers, and the thumb passes under when a line continues.
/// </summary>
public static class PianoFingering
{
    private const double Awkward = 8;

    /// <param name="Key">White keys from the lowest one; a black key is halfway between two.</param>
    private readonly record struct Held(double Key, int Until)
    {
        public bool IsBlack => Key % 1 != 0;
    }

    /// <summary>The key of each finger: the last one, or one that is still held.</summary>
    /// <param name="Top">The finger that played the outer voice; 0 before the first note.</param>
    /// <param name="Place">The key that the thumb lies on when the hand is relaxed.</param>
    private readonly record struct Hand(Held Thumb, Held Second, Held Third, Held Fourth, Held Fifth, int Top, double Place)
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
            var held = chord.Select(step => new Held((Key(step.Pitch) + (Tone.Name(step.Pitch).Length > 1 ? 0.5 : 0)) * (isLeft ? -1 : 1), step.At + step.Length)).ToArray();
            if (isLeft) Array.Reverse(held);
            return held;
        }).ToArray();
        var fingers = Play(null);

        // The second time, notes prefer the fingers that they mostly had between the same neighbors, so that repetitions feel the same.
        var names = chords.Select(chord => string.Join('+', chord.Select(step => step.Pitch))).ToArray();
        var patterns = names.Select((_, i) => string.Join(' ', names[Math.Max(0, i - 1)..Math.Min(names.Length, i + 2)])).ToArray();
        var usual = patterns.Zip(fingers).GroupBy(played => played.First, played => played.Second)
            .ToDictionary(pattern => pattern.Key, pattern => pattern.CountBy(choice => choice).MaxBy(choice => choice.Value).Key);
        fingers = Play([.. patterns.Select(pattern => usual[pattern])]);
        return isLeft ? [.. fingers.Select(choice => choice.Reverse().ToArray())] : fingers;

        int[][] Play(int[][]? preferred) => Beam.Through([.. keys.Select(chord => Choices(chord.Length))], default(Hand),
            (hand, choice, i) => Effort(hand, keys[i], choice, chords[i][0].At) + (preferred == null || preferred[i] == choice ? 0 : 0.2),
            (hand, choice, i) => Move(hand, keys[i], choice, chords[i][0].At));
    }

    /// <summary>White keys from the lowest one; a black key counts as the white one below it.</summary>
    public static int Key(int pitch) => pitch / 12 * 7 + Tone.Of(pitch) switch { 0 or 1 => 0, 2 or 3 => 1, 4 => 2, 5 or 6 => 3, 7 or 8 => 4, 9 or 10 => 5, _ => 6 };

    private static readonly int[][][] Sets = [.. Enumerable.Range(0, 6).Select(count => Enumerable.Range(0, 32)
        .Select(bits => Enumerable.Range(1, 5).Where(finger => (bits >> finger - 1 & 1) == 1).ToArray()).Where(fingers => fingers.Length == count).ToArray())];

    // With more than five keys, the thumb takes two.
    private static int[][] Choices(int keys) => keys <= 5 ? Sets[keys] : [[.. Enumerable.Repeat(1, keys - 4), 2, 3, 4, 5]];

    private static Hand Move(Hand hand, Held[] keys, int[] fingers, int now)
    {
        hand = hand with { Top = fingers[^1], Place = Place(hand, keys, fingers) };
        for (var finger = 1; finger <= 5; finger++)
            if (hand[finger].Until <= now) hand = hand.Press(finger, default);
        return fingers.Zip(keys).Aggregate(hand, (moved, press) => moved.Press(press.First, press.Second));
    }

    // Without moving the hand, a finger reaches the black keys next to its white one, and the thumb two more white keys.
    private static double Place(Hand hand, Held[] keys, int[] fingers)
    {
        var place = hand.Top == 0 ? keys[0].Key - fingers[0] + 1 : hand.Place;
        for (var i = 0; i < keys.Length; i++)
        {
            var (own, black) = (keys[i].Key - fingers[i] + 1, keys[i].IsBlack ? 0.5 : 0);
            place = Math.Clamp(place, own - black, own + (fingers[i] == 1 ? 2 : black));
        }
        return place;
    }

    private static double Effort(Hand hand, Held[] keys, int[] fingers, int now)
    {
        var cost = 0.0;
        // The hand is lifted before an octave or a full chord.
        var isLifted = keys.Length > 2 || keys[^1].Key - keys[0].Key > 5;
        for (var i = 0; i < keys.Length; i++)
        {
            var (key, finger) = (keys[i], fingers[i]);
            if (key.IsBlack && finger is 1 or 5) cost += finger == 1 ? 1.25 : 1;
            if (finger == 4) cost += 0.1;
            if (i > 0) cost += Span(keys[i - 1], key, fingers[i - 1], finger);
            for (var other = 1; other <= 5; other++)
            {
                var held = hand[other];
                // A repeated key keeps its finger.
                if (held.Key == key.Key && other != finger && !isLifted) cost += 1;
                // Held keys keep their fingers, and stay on their side. Keys out of reach are held by the pedal.
                if (held.Until <= now || keys.Any(struck => struck.Key == held.Key || Math.Abs(struck.Key - held.Key) > 9)) continue;
                if (other == finger) cost += 3;
                else cost += other < finger ? Span(held, key, other, finger) : Span(key, held, finger, other);
            }
        }
        if (hand.Top == 0) return cost;

        var move = Math.Abs(Place(hand, keys, fingers) - hand.Place);
        if (isLifted) return cost + move * 0.05;
        // The outer voice leads, and the rest of the hand follows. A rest gives it time to move.
        var last = hand[hand.Top];
        var way = Reach(last, keys[^1], hand.Top, fingers[^1]) + move * 0.5;
        return cost + (last.Until < now ? Math.Min(1, way / 2) : way);
    }

    // The cost of going from one key and finger to another. For a leap, the hand can jump.
    private static double Reach(Held last, Held next, int from, int to)
    {
        var keys = next.Key - last.Key;
        if (keys == 0) return 0;
        var cost = from != to && to > from == keys > 0 ? Stretch(Math.Abs(keys), Math.Min(from, to), Math.Max(from, to))
            : from == 1 ? Pass(last, next, to)
            : to == 1 ? Pass(next, last, from)
            : Awkward;
        return Math.Abs(keys) > 3 ? Math.Min(3, cost) : cost;
    }

    // The thumb passes under a finger, or the finger over the thumb: best on adjacent keys, and not with the thumb on a black one.
    private static double Pass(Held thumb, Held other, int finger) =>
        finger is 1 or 5 || thumb.Key < other.Key ? Awkward : 1 + (thumb.Key - other.Key - 1) * 1.5 + (thumb.IsBlack && !other.IsBlack ? 2 : 0);

    // Adjacent fingers go on adjacent keys, and the thumb can stretch the most.
    private static double Stretch(double keys, int low, int high)
    {
        var spread = keys - (high - low);
        // Next to a black key, it's half a key more or less.
        var strain = Math.Max(0, Math.Abs(spread) - 0.5);
        return low > 1 ? strain * 1.5 : spread < 0 ? strain * 0.7 : strain * strain * 0.1;
    }

    // For two keys held together.
    private static double Span(Held low, Held high, int from, int to)
    {
        var keys = high.Key - low.Key;
        if (from == to) return Math.Abs(keys) <= 1 ? 1 : 20;
        return keys < 0 ? 12 : Stretch(keys, from, to) * 2;
    }
}
