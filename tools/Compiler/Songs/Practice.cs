namespace Quenta.Compiler;

/// <summary>Cuts a piece into drills.</summary>
public static class Practice
{
    private const int LongestInBars = 8;
    private const int Most = 8;

    /// <summary>
    /// Each drill ends with the next phrase that brings something new, and begins with a phrase: the first one, until that would be too
    /// long. So whoever knows all drills knows the piece, and how one phrase leads into the next.
    /// </summary>
    public static Part Phrases(Score score, int atLeast = 1)
    {
        var bar = score.Meter.Bar;
        var (starts, parts) = Parts(score);
        var drills = parts.Select(part => score.Cut(starts.Append(part.From).First(start => start == part.From || part.End - start < (LongestInBars + 1) * bar), part.End)).ToList();
        // A short piece begins with half a phrase.
        while (drills.Count < atLeast || drills.Count == 1 && drills[0].Bars >= 4) drills.Insert(0, drills[0].Cut(0, (drills[0].Bars + 1) / 2 * bar));
        return new(score, drills);
    }

    // Where parts of one phrase or several begin, and those among them that are new: as many phrases each as keep the drills few.
    private static (List<int> Starts, List<(int From, int End)> New) Parts(Score score)
    {
        for (var shortest = 2; ; shortest *= 2)
        {
            var known = new HashSet<string>();
            var starts = new List<int> { 0 };
            var parts = new List<(int From, int End)>();
            foreach (var end in score.PhraseEnds)
            {
                // An upbeat that stands alone is no part yet.
                if (end < score.Length && end - starts[^1] < shortest * score.Meter.Bar - score.Meter.Beat) continue;
                if (known.Add(Tune(score, starts[^1], end))) parts.Add((starts[^1], end));
                starts.Add(end);
            }
            if (parts.Count <= Most) return (starts, parts);
        }
    }

    /// <summary>So many drills from the beginning, each longer than the one before, the last one the whole.</summary>
    public static Part Steps(Score score, int count) =>
        new(score, [.. Enumerable.Range(1, count).Select(i => score.Cut(0, (score.Bars * i + count - 1) / count * score.Meter.Bar))]);

    private static string Tune(Score score, int from, int to) => string.Join(' ', score.Onsets.Where(onset => onset.At >= from && onset.At < to)
        .Select(onset => $"{onset.At % score.Meter.Bar}:{string.Join('+', onset.Notes.Select(note => $"{note.Pitch}/{note.Length}"))}"));
}
