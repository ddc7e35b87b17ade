namespace Quenta.Compiler;

/// <summary>A melody with its chords, or a piece in several voices, as it stands in a tune file: not yet placed on an instrument.</summary>
public sealed record Tune(string Name, string Title, string Composer, Meter Meter, int Tempo, Scale Key)
{
    public required IReadOnlyList<Step> Steps { get; init; }

    /// <summary>Each chord with the tick on which it begins.</summary>
    public required IReadOnlyList<(int At, Chord Chord)> Chords { get; init; }

    /// <summary>Where the phrases end, in ticks: one line of the file is one phrase.</summary>
    public required IReadOnlyList<int> PhraseEnds { get; init; }

    /// <summary>Written for one instrument alone, in several voices: played as it stands.</summary>
    public bool IsSolo { get; init; }

    /// <summary>How it is accompanied; empty when its meter says it.</summary>
    public string Style { get; init; } = "";

    public int Length => PhraseEnds[^1];

    /// <summary>The last chord is the key's own, and the last note belongs to it.</summary>
    public bool EndsAtHome => Chords[^1].Chord is var chord && chord.Root == Key.Tonic && chord.Has(Steps[^1].Pitch);

    /// <summary>Only the first phrases.</summary>
    public Tune First(int phrases)
    {
        var end = (PhraseEnds[phrases - 1] + Meter.Bar - 1) / Meter.Bar * Meter.Bar;
        return this with
        {
            Steps = [.. Steps.Where(step => step.At < PhraseEnds[phrases - 1])],
            Chords = [.. Chords.Where(chord => chord.At < PhraseEnds[phrases - 1])],
            PhraseEnds = [.. PhraseEnds.Take(phrases - 1), end],
        };
    }

    /// <summary>The tune several times in a row, as it is played for a dance. An upbeat takes the end of the bar before it.</summary>
    public Tune Round(int times)
    {
        if (times == 1) return this;
        // A chord under the first rest says that it belongs to a whole bar.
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

    /// <summary>The same tune so many half steps higher. Its chords get the names that the courses teach, with sharps.</summary>
    public Tune Up(int halfSteps) => this with
    {
        Key = Key with { Tonic = Tone.Of(Key.Tonic + halfSteps) },
        Steps = [.. Steps.Select(step => step with { Pitch = step.Pitch + halfSteps })],
        Chords = [.. Chords.Select(chord => (chord.At, chord.Chord.Up(halfSteps)))],
    };
}
