namespace Quenta.Compiler;

/// <summary>Cuts a piece into drills.</summary>
public static class Practice
{
    private const int LongestInBars = 8;
    private const int Most = 8;

    /// <summary>
    /// Each drill goes from the beginning to the end of the next part that brings something new. In a long piece the beginning is
    /// left behind, and the part has only so many bars before it that the drill is a little longer than the last.
    /// </summary>
    public static Part Phrases(Score score, int atLeast = 1)
    {
        var bar = score.Meter.Bar;
        var drills = new List<Score>();
        foreach (var (from, end) in NewParts(score))
        {
            var bars = Math.Max(LongestInBars, drills.LastOrDefault()?.Bars + 1 ?? 0);
            drills.Add(score.Cut(Math.Min(from, Math.Max(0, (end + bar - 1) / bar - bars) * bar), end));
        }
        // A short piece begins with half a phrase.
        while (drills.Count < atLeast || drills.Count == 1 && drills[0].Bars >= 4) drills.Insert(0, drills[0].Cut(0, (drills[0].Bars + 1) / 2 * score.Meter.Bar));
        return new(score, drills);
    }

    // Parts of one phrase or several, without those that only repeat: as many phrases each as keep the drills few.
    private static List<(int From, int End)> NewParts(Score score)
    {
        for (var shortest = 2; ; shortest *= 2)
        {
            var known = new HashSet<string>();
            var parts = new List<(int From, int End)>();
            var from = 0;
            foreach (var end in score.PhraseEnds)
            {
                // An upbeat that stands alone is no part yet.
                if (end < score.Length && end - from < shortest * score.Meter.Bar - score.Meter.Beat) continue;
                if (known.Add(Tune(score, from, end))) parts.Add((from, end));
                from = end;
            }
            if (parts.Count <= Most) return parts;
        }
    }

    /// <summary>So many drills from the beginning, each longer than the one before, the last one the whole.</summary>
    public static Part Steps(Score score, int count) =>
        new(score, [.. Enumerable.Range(1, count).Select(i => score.Cut(0, (score.Bars * i + count - 1) / count * score.Meter.Bar))]);

    private static string Tune(Score score, int from, int to) => string.Join(' ', score.Onsets.Where(onset => onset.At >= from && onset.At < to)
        .Select(onset => $"{onset.At % score.Meter.Bar}:{string.Join('+', onset.Notes.Select(note => $"{note.Pitch}/{note.Length}"))}"));
}
