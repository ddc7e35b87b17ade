using System.Runtime.CompilerServices;

namespace Quenta.Compiler;

/// <summary>
/// Finds strings, frets and fingers for music with several voices. A held note keeps its string and finger if possible. The hand
/// stays in place, and moves when an open string or a long note gives it time.
/// </summary>
public static class PolyphonicFingering
{
    private const int Strings = 6;

    private readonly record struct Press(int String, int Fret, int Finger);

    /// <summary>
    /// One way to play a group of notes, with the position of the hand: the fret of its first finger, or 0 if all strings are open.
    /// </summary>
    private sealed record Grip(Press[] Presses, int Position, double Effort)
    {
        /// <summary>The fret and finger on each string, starting at 1; a string that isn't played has the number 0.</summary>
        public Press[] Strings { get; } = [.. Enumerable.Range(0, PolyphonicFingering.Strings + 1).Select(s => Presses.FirstOrDefault(press => press.String == s))];
    }

    private readonly record struct Held(int Fret, int Finger, int Until);

    /// <summary>The last note of each string: its finger stays there until it is needed elsewhere.</summary>
    [InlineArray(Strings + 1)]
    private struct Neckful
    {
        private Held _first;
    }

    /// <param name="since">When the hand last fretted a string; from then on it is free to move.</param>
    private readonly struct Hand(int position, int since, Neckful strings) : IEquatable<Hand>
    {
        public readonly int Position = position;
        public readonly int Since = since;
        public readonly Neckful Strings = strings;

        public bool Equals(Hand other) => Position == other.Position && Since == other.Since && ((ReadOnlySpan<Held>)Strings).SequenceEqual(other.Strings);

        public override bool Equals(object? other) => other is Hand hand && Equals(hand);

        public override int GetHashCode()
        {
            var hash = new HashCode();
            hash.Add(Position);
            hash.Add(Since);
            foreach (var held in (ReadOnlySpan<Held>)Strings) hash.Add(held);
            return hash.ToHashCode();
        }
    }

    /// <param name="chords">The notes played together, in order of time; each group from the lowest note to the highest.</param>
    /// <param name="tempo">Quarter notes per minute.</param>
    public static IReadOnlyList<Note[]> Of(IReadOnlyList<Step[]> chords, int tempo)
    {
        var known = new Dictionary<string, Grip[]>();
        var grips = chords.Select(chord =>
        {
            var name = string.Join(' ', chord.Select(step => step.Pitch));
            return known.TryGetValue(name, out var found) ? found : known[name] = Grips([.. chord.Select(step => step.Pitch)]);
        }).ToArray();
        var taken = Beam.Through(grips, new Hand(1, int.MinValue, default),
            (hand, grip, i) => Effort(hand, grip, chords[i][0].At, 60.0 / Score.Quarter / tempo),
            (hand, grip, i) => Move(hand, grip, chords[i]));
        return [.. chords.Select((chord, i) => chord.Zip(taken[i].Presses, (step, press) => Neck.Note(press.String, press.Fret, step.Length, press.Finger)).ToArray())];
    }

    private static Grip[] Grips(int[] pitches)
    {
        var grips = new List<Grip>();
        // Normally four frets per hand position; more only for the few chords that need them.
        for (var reach = 4; reach <= 6 && grips.Count == 0; reach++)
            foreach (var spots in Spots(pitches, 0, Strings))
            {
                var pressed = spots.Where(spot => spot.Fret > 0).ToArray();
                if (pressed.Length == 0)
                {
                    grips.Add(new(spots, 0, 0));
                    continue;
                }
                var (lowest, highest) = (pressed.Min(spot => spot.Fret), pressed.Max(spot => spot.Fret));
                if (highest - lowest >= reach) continue;
                for (var position = Math.Max(1, highest - reach); position <= lowest + 1; position++)
                    grips.AddRange(Fingers(spots, 0, position).Select(presses => new Grip(presses, position, Effort(presses, position))).Where(grip => grip.Effort < 20)
                        .OrderBy(grip => grip.Effort).Take(3));
            }
        return grips.Count > 0 ? [.. grips] : throw new FormatException($"No hand can hold {string.Join(' ', pitches.Select(pitch => $"{Tone.Name(pitch)}{pitch / 12 - 1}"))}.");
    }

    // Higher notes go on higher strings.
    private static IEnumerable<Press[]> Spots(int[] pitches, int next, int lowestString)
    {
        if (next == pitches.Length) yield return [];
        else
            for (var @string = lowestString; @string >= 1; @string--)
            {
                var fret = pitches[next] - Neck.Pitch(@string, 0);
                if (fret is < 0 or > Neck.LastFret) continue;
                foreach (var rest in Spots(pitches, next + 1, @string - 1)) yield return [new(@string, fret, 0), .. rest];
            }
    }

    // Each finger has its fret, and can reach one more.
    private static IEnumerable<Press[]> Fingers(Press[] spots, int next, int position)
    {
        if (next == spots.Length) yield return [];
        else
            foreach (var rest in Fingers(spots, next + 1, position))
                if (spots[next].Fret == 0) yield return [spots[next], .. rest];
                else
                    for (var finger = 1; finger <= 4; finger++)
                        if (Math.Abs(spots[next].Fret - position - finger + 1) <= 1) yield return [spots[next] with { Finger = finger }, .. rest];
    }

    private static double Effort(Press[] presses, int position)
    {
        var effort = position * 0.12;
        for (var i = 0; i < presses.Length; i++)
        {
            if (presses[i].Finger == 0) continue;
            effort += Stretch(presses[i], position) + presses[i].Finger switch { 4 => 0.4, 3 => 0.1, _ => 0 } + 0.1;
            for (var j = 0; j < i; j++) effort += Together(presses[i], presses[j], presses);
        }
        return effort;
    }

    // Frets get narrower toward the body.
    private static double Stretch(Press press, int position) => (press.Fret - position - press.Finger + 1, press.Finger) switch
    {
        (0, _) => 0,
        (-1, 1) or (1, 4) => 0.8,
        _ => 1.6,
    } * (position > 6 ? 0.6 : 1);

    // The cost of two fretted strings together; 20 or more is impossible.
    private static double Together(Press one, Press other, ReadOnlySpan<Press> all)
    {
        if (other.Finger == 0) return 0;
        if (one.Finger == other.Finger)
        {
            // A finger can bar several strings on one fret, if no open string between them has to sound.
            if (one.Fret != other.Fret) return 20;
            foreach (var between in all)
                if (between.Fret < one.Fret && (between.String - one.String) * (between.String - other.String) < 0) return 20;
            return one.Finger == 1 ? 0.7 : Math.Abs(one.String - other.String) == 1 ? 2.2 : 20;
        }
        if (one.Fret == other.Fret) return Math.Sign(one.Finger - other.Finger) == Math.Sign(other.String - one.String) ? 0 : 2;
        return Math.Sign(one.Finger - other.Finger) == Math.Sign(one.Fret - other.Fret) ? 0 : 20;
    }

    // The cost of a grip for the hand in its current position; at the start, the hand rests near the nut.
    private static double Effort(in Hand hand, Grip grip, int now, double tick)
    {
        var position = grip.Position == 0 ? hand.Position : grip.Position;
        var way = Math.Abs(position - hand.Position);
        var cost = grip.Effort;
        var isPressing = false;
        for (var s = 1; s <= Strings; s++)
        {
            var held = hand.Strings[s];
            var isSounding = held.Until > now;
            if (grip.Strings[s] is { String: > 0 } press)
            {
                if (isSounding && held.Fret != press.Fret) cost += Cut(held, now);
                // The notes of a broken chord should be on different strings, so that they ring together.
                else if (Math.Abs(held.Fret - press.Fret) > 2 && now - held.Until < Score.Quarter / 2 && held.Until > 0) cost += 0.8;
                // A finger may keep its string when the hand moves, but shouldn't jump when the hand stays.
                if (held.Finger > 0 && held.Finger == press.Finger) cost += held.Fret == press.Fret ? -0.3 : way == 0 ? 1.2 : 0;
                continue;
            }
            if (held.Finger == 0) continue;
            if (!isSounding)
            {
                foreach (var other in grip.Presses)
                    if (other.Finger == held.Finger) cost += other.Fret != held.Fret ? way == 0 ? 0.7 : 0 : held.Finger == 1 ? 0.1 : 0.5;
            }
            else if (Stays(s, held, grip, position)) isPressing = true;
            else cost += Cut(held, now);
        }

        if (way == 0) return cost;
        if (hand.Since == int.MinValue) return cost + way * 0.5;
        // The faster the hand has to move, the more likely it is to miss.
        var speed = way / ((now - hand.Since) * tick);
        return cost + (isPressing ? 2.5 : 1.4) + way * 0.12 + speed * speed * 0.01;
    }

    // A finger stays on its string unless it is needed elsewhere, or the hand moves away.
    private static bool Stays(int @string, Held held, Grip grip, int position)
    {
        if (Math.Abs(held.Fret - position - held.Finger + 1) > 1) return false;
        foreach (var press in grip.Presses)
            if (press.Finger > 0 && Together(new(@string, held.Fret, held.Finger), press, grip.Presses) >= 20) return false;
        return true;
    }

    private static Hand Move(in Hand hand, Grip grip, Step[] chord)
    {
        var strings = hand.Strings;
        var position = grip.Position == 0 ? hand.Position : grip.Position;
        for (var s = 1; s <= Strings; s++)
            if (strings[s].Finger > 0 && !Stays(s, strings[s], grip, position)) strings[s] = default;
        for (var i = 0; i < chord.Length; i++)
            strings[grip.Presses[i].String] = new(grip.Presses[i].Fret, grip.Presses[i].Finger, chord[i].At + chord[i].Length);
        return new(position, grip.Position == 0 ? hand.Since : chord[0].At, strings);
    }

    // Cutting off a note is worse the longer it should have lasted.
    private static double Cut(Held held, int now) => 1 + Math.Min(5, (held.Until - now) * 2.5 / Score.Quarter);
}
