namespace Quenta.Compiler;

/// <summary>A melody with its chords, or a piece with several voices, as written in a tune file: without positions on an instrument.</summary>
public sealed record Tune(string Name, string Title, string Composer, Meter Meter, int Tempo, Scale Key)
{
    public required IReadOnlyList<Step> Steps { get; init; }

    /// <summary>Each chord with the tick where it begins.</summary>
    public required IReadOnlyList<(int At, Chord Chord)> Chords { get; init; }

    /// <summary>The ends of the phrases, in ticks: each line of the file is a phrase.</summary>
    public required IReadOnlyList<int> PhraseEnds { get; init; }

    /// <summary>Where the beginning returns at the end of the piece, in ticks.</summary>
    public int? DaCapo { get; init; }

    /// <summary>Written for a single instrument, with several voices, and played exactly like that.</summary>
    public bool IsSolo { get; init; }

    /// <summary>The style of the accompaniment; empty for the usual one of its meter.</summary>
    public string Style { get; init; } = "";

    public int Length => PhraseEnds[^1];

    /// <summary>The last chord is the tonic, and the last note belongs to it.</summary>
    public bool EndsAtHome => Chords[^1].Chord is var chord && chord.Root == Key.Tonic && chord.Has(Steps[^1].Pitch);

    public Tune First(int phrases)
    {
        var end = (PhraseEnds[phrases - 1] + Meter.Bar - 1) / Meter.Bar * Meter.Bar;
        return this with
        {
            Steps = [.. Steps.Where(step => step.At < PhraseEnds[phrases - 1])],
            Chords = [.. Chords.Where(chord => chord.At < PhraseEnds[phrases - 1])],
            PhraseEnds = [.. PhraseEnds.Take(phrases - 1), end],
            DaCapo = null,
        };
    }

    /// <summary>Repeats the tune, as for a dance. A pickup replaces the end of the bar before it.</summary>
    public Tune Round(int times)
    {
        if (times == 1) return this;
        // If there is a chord under the first rest, the first bar is a full one.
        var start = Chords.Select(chord => chord.At).Append(Steps[0].At).Min();
        var lead = start > 0 && Steps[^1].At < Length - Meter.Bar + start ? Meter.Bar : 0;
        var round = Length - lead;
        var turn = round + (lead > 0 ? start : 0);
        return this with
        {
            Steps = [.. Rounds(i => Steps.Select(step => step with { At = step.At + i * round, Length = i + 1 < times ? Math.Min(step.Length, turn - step.At) : step.Length }))],
            Chords = [.. Rounds(i => Chords.Select(chord => (chord.At + i * round, chord.Chord)))],
            PhraseEnds = [.. Rounds(i => PhraseEnds.Select(end => i * round + (i + 1 < times && end == Length ? turn : end)))],
        };

        IEnumerable<T> Rounds<T>(Func<int, IEnumerable<T>> round) => Enumerable.Range(0, times).SelectMany(round);
    }

    /// <summary>Transposes the tune up by half steps. Its chords get the names that the courses use, with sharps.</summary>
    public Tune Up(int halfSteps) => this with
    {
        Key = Key with { Tonic = Tone.Of(Key.Tonic + halfSteps) },
        Steps = [.. Steps.Select(step => step with { Pitch = step.Pitch + halfSteps })],
        Chords = [.. Chords.Select(chord => (chord.At, chord.Chord.Up(halfSteps)))],
    };
}
