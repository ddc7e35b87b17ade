namespace Quenta.Compiler;

/// <summary>Splits a piece into drills.</summary>
public static class Practice
{
    private const int LongestInBars = 8;
    private const int Most = 8;

    /// <summary>
    /// Each drill ends with the next phrase that has new music. It starts at the beginning of the piece, or at a later phrase if it
    /// would be too long. So a player who knows all drills knows the piece, and the transitions between its phrases.
    /// </summary>
    /// <param name="daCapo">Where the beginning returns, which needs no more drills.</param>
    public static Part Phrases(Score score, int atLeast = 1, int? daCapo = null)
    {
        if (daCapo is { } end) return Phrases(score.Cut(0, end), atLeast) with { Score = score };
        var bar = score.Meter.Bar;
        var (starts, parts) = Parts(score);
        var drills = parts.Select(part => score.Cut(starts.Append(part.From).First(start => start == part.From || part.End - start < (LongestInBars + 1) * bar), part.End)).ToList();
        // A short piece begins with half a phrase.
        while (drills.Count < atLeast || drills.Count == 1 && drills[0].Bars >= 4) drills.Insert(0, drills[0].Cut(0, (drills[0].Bars + 1) / 2 * bar));
        return new(score, drills);
    }

    // The starts of all parts, and the parts with new music. Parts have as many phrases as it takes to keep the number of drills small.
    private static (List<int> Starts, List<(int From, int End)> New) Parts(Score score)
    {
        for (var shortest = 2; ; shortest *= 2)
        {
            var known = new HashSet<string>();
            var starts = new List<int> { 0 };
            var parts = new List<(int From, int End)>();
            foreach (var end in score.PhraseEnds)
            {
                // A pickup alone isn't a part.
                if (end < score.Length && end - starts[^1] < shortest * score.Meter.Bar - score.Meter.Beat) continue;
                if (known.Add(Tune(score, starts[^1], end))) parts.Add((starts[^1], end));
                starts.Add(end);
            }
            if (parts.Count <= Most) return (starts, parts);
        }
    }

    /// <summary>
    /// A number of drills that all start at the beginning; each is longer than the one before, and the last one is the whole piece.
    /// </summary>
    public static Part Steps(Score score, int count) =>
        new(score, [.. Enumerable.Range(1, count).Select(i => score.Cut(0, (score.Bars * i + count - 1) / count * score.Meter.Bar))]);

    private static string Tune(Score score, int from, int to) => string.Join(' ', score.Onsets.Where(onset => onset.At >= from && onset.At < to)
        .Select(onset => $"{onset.At % score.Meter.Bar}:{string.Join('+', onset.Notes.Select(note => $"{note.Pitch}/{note.Length}"))}"));
}
