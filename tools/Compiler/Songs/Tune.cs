namespace Quenta.Compiler;

/// <summary>A melody with its chords, as it stands in a tune file: in its own key, not yet placed on an instrument.</summary>
public sealed record Tune(string Name, string Title, string Composer, Meter Meter, int Tempo, Scale Key)
{
    public required IReadOnlyList<Step> Steps { get; init; }

    /// <summary>Each chord with the tick on which it begins.</summary>
    public required IReadOnlyList<(int At, Chord Chord)> Chords { get; init; }

    /// <summary>Where the phrases end, in ticks: one line of the file is one phrase.</summary>
    public required IReadOnlyList<int> PhraseEnds { get; init; }

    public int Length => PhraseEnds[^1];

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

    /// <summary>The same tune so many half steps higher. Its chords get the names that the courses teach, with sharps.</summary>
    public Tune Up(int halfSteps) => this with
    {
        Key = Key with { Tonic = Tone.Of(Key.Tonic + halfSteps) },
        Steps = [.. Steps.Select(step => step with { Pitch = step.Pitch + halfSteps })],
        Chords = [.. Chords.Select(chord => (chord.At, chord.Chord.Up(halfSteps)))],
    };
}
