using System.Globalization;

namespace Quenta.Compiler;

/// <summary>One tone of a melody before it has a place on an instrument.</summary>
public sealed record Step(int At, int Length, int Pitch)
{
    /// <summary>In a piece of several voices: a number on the guitar, on the piano R or L for the hand, then a number.</summary>
    public string Voice { get; init; } = "";
}

/// <summary>What a melody is made of.</summary>
public sealed record Outline(Meter Meter, Scale Scale)
{
    /// <summary>The tones to choose from, upwards.</summary>
    public required IReadOnlyList<int> Pitches { get; init; }

    /// <summary>Rhythms of one bar: lengths in sixteenths, rests below 0.</summary>
    public required IReadOnlyList<string> Rhythms { get; init; }
}

/// <summary>
/// Writes riffs the way they are built by hand: a short motif, and its answer on the next chord. Of all ways through it takes the one that
/// sings best: chord tones on the beats, steps between them, few leaps.
/// </summary>
public sealed class Composer(Dice dice, Outline outline)
{
    private readonly int _bar = outline.Meter.Bar;

    /// <summary>Two bars that can go round and round: the second begins like the first and leads back.</summary>
    public IReadOnlyList<Step> Riff(Func<int, Chord> chordAt)
    {
        var motif = Rhythm(0);
        var opening = Sing(motif, chordAt, []);
        return Sing([.. opening, .. dice.Next(3) == 0 ? Rhythm(1) : Move(motif, 1)], chordAt, opening, opening.Length, dice.Next(2) == 0);
    }

    private Step[] Move(Step[] steps, int bars) => [.. steps.Select(step => step with { At = step.At + bars * _bar })];

    /// <summary>
    /// Finds pitches for the given times. The first ones may stand already; later ones may echo the motif's steps.
    /// Every way to a note remembers the note before it, since a leap is judged by what follows.
    /// </summary>
    private Step[] Sing(Step[] times, Func<int, Chord> chordAt, Step[] motif, int given = 0, bool closes = false)
    {
        var pitches = outline.Pitches;
        var count = pitches.Count;
        var cost = new double[times.Length, count, count];
        var from = new int[times.Length, count, count];
        for (var i = 0; i < times.Length; i++)
        {
            var place = i - given;
            int? echo = given > 0 && place > 0 && place < motif.Length ? Index(motif[place].Pitch) - Index(motif[place - 1].Pitch) : null;
            for (var p = 0; p < count; p++)
            {
                var own = i < given
                    ? times[i].Pitch == pitches[p] ? 0 : 1000
                    : Fit(times[i].At, pitches[p], chordAt(times[i].At), given > 0 && i == times.Length - 1, closes);
                for (var q = 0; q < count; q++)
                {
                    var step = i == 0 ? 0 : Leap(p - q) + (echo is { } interval ? Math.Min(3, Math.Abs(p - q - interval)) : 0);
                    var best = i < 2 ? i == 0 ? 0 : cost[0, q, q] : double.MaxValue;
                    for (var r = 0; i >= 2 && r < count; r++)
                    {
                        var way = cost[i - 1, r, q] + Turn(q - r, p - q, chordAt(times[i - 1].At).Has(pitches[q]));
                        if (way < best) (best, from[i, q, p]) = (way, r);
                    }
                    cost[i, q, p] = best + step + own;
                }
            }
        }

        var last = times.Length - 1;
        var (before, at) = Enumerable.Range(0, count * count).Select(pair => (pair / count, pair % count)).MinBy(pair => cost[last, pair.Item1, pair.Item2]);
        var sung = new Step[times.Length];
        for (var i = last; i >= 0; i--)
        {
            sung[i] = times[i] with { Pitch = pitches[at] };
            (before, at) = (from[i, before, at], before);
        }
        return sung;

        int Index(int pitch) => Enumerable.Range(0, count).First(i => pitches[i] == pitch);
    }

    private double Fit(int at, int pitch, Chord chord, bool isLast, bool closes)
    {
        var taste = dice.Chance() * 2.2;
        if (isLast && closes) return taste + (Tone.Of(pitch) == outline.Scale.Tonic ? 0 : 30);
        var isStrong = at % _bar == 0 || outline.Meter.Beats % 2 == 0 && at % (_bar / 2) == 0;
        return taste + (chord.Has(pitch) ? 0 : isLast ? 10 : isStrong ? 5 : 1);
    }

    // Steps sing by themselves, leaps need a reason.
    private static double Leap(int steps) => Math.Abs(steps) switch { 0 => 1.5, 1 => 0, 2 => 0.8, 3 => 1.9, 4 => 2.7, 5 => 4, 7 => 4.5, _ => 8 };

    // After a leap the tune turns back; a tone foreign to the chord is only passed through; and nothing rocks to and fro.
    private static double Turn(int first, int second, bool isChordTone) =>
        (Math.Abs(first) > 2 && (Math.Sign(second) == Math.Sign(first) || Math.Abs(second) > 2) ? 2 : 0)
        + (isChordTone || Math.Abs(first) == 1 && Math.Abs(second) == 1 ? 0 : 2)
        + (first + second == 0 ? first == 0 ? 2 : 0.9 : 0);

    private Step[] Rhythm(int bar)
    {
        var pattern = dice.Pick(outline.Rhythms);
        var at = 0;
        var beats = new List<Step>();
        foreach (var length in pattern.Split(' ').Select(part => int.Parse(part, CultureInfo.InvariantCulture) * Score.Quarter / 4))
        {
            if (length > 0) beats.Add(new(bar * _bar + at, length, 0));
            at += Math.Abs(length);
        }
        return at == _bar ? [.. beats] : throw new FormatException($"The rhythm \"{pattern}\" doesn't fill a bar.");
    }
}
