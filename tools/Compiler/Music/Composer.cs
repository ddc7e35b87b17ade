using System.Globalization;

namespace Quenta.Compiler;

/// <summary>A note of a melody, before it gets a position on an instrument.</summary>
public sealed record Step(int At, int Length, int Pitch)
{
    /// <summary>For pieces with several voices: a number on the guitar; on the piano R or L for the hand, then a number.</summary>
    public string Voice { get; init; } = "";
}

/// <summary>The rules for a melody.</summary>
public sealed record Outline(Meter Meter, Scale Scale)
{
    /// <summary>The notes to choose from, ascending.</summary>
    public required IReadOnlyList<int> Pitches { get; init; }

    /// <summary>Rhythms of one bar: lengths in sixteenths; negative numbers are rests.</summary>
    public required IReadOnlyList<string> Rhythms { get; init; }
}

/// <summary>
/// Composes riffs as a person would: a short motif, and its answer on the next chord. It searches all possibilities for the most
/// singable one: chord tones on the beats, steps between them, few leaps.
/// </summary>
public sealed class Composer(Dice dice, Outline outline)
{
    private readonly int _bar = outline.Meter.Bar;

    /// <summary>Two bars to repeat: the second one starts like the first and leads back to it.</summary>
    public IReadOnlyList<Step> Riff(Func<int, Chord> chordAt)
    {
        var motif = Rhythm(0);
        var opening = Sing(motif, chordAt, []);
        return Sing([.. opening, .. dice.Next(3) == 0 ? Rhythm(1) : Move(motif, 1)], chordAt, opening, opening.Length, dice.Next(2) == 0);
    }

    private Step[] Move(Step[] steps, int bars) => [.. steps.Select(step => step with { At = step.At + bars * _bar })];

    /// <summary>
    /// Finds pitches for a rhythm. The first notes may be given; later ones may repeat the motif's intervals. The search keeps the
    /// note before each note, because a leap is judged by what follows it.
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

    // Steps are easy to sing; leaps cost more.
    private static double Leap(int steps) => Math.Abs(steps) switch { 0 => 1.5, 1 => 0, 2 => 0.8, 3 => 1.9, 4 => 2.7, 5 => 4, 7 => 4.5, _ => 8 };

    // After a leap, the melody should turn back. Notes outside the chord should be passing notes, and going back and forth is bad.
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
