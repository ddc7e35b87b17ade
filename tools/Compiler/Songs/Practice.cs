namespace Quenta.Compiler;

/// <summary>Cuts a piece into drills.</summary>
public static class Practice
{
    /// <summary>
    /// Each drill ends with the next phrase that brings something new, and begins so far before it that it is a little longer than the last.
    /// </summary>
    public static Part Phrases(Score score, int atLeast = 1)
    {
        var starts = new Stack<int>([0]);
        var known = new HashSet<string>();
        var drills = new List<Score>();
        foreach (var end in score.PhraseEnds)
        {
            if (known.Add(Tune(score, starts.Peek(), end)))
                drills.Add(starts.Select(start => score.Cut(start, end)).FirstOrDefault(drill => drills.Count == 0 || drill.Bars > drills[^1].Bars) ?? score.Cut(0, end));
            starts.Push(end);
        }
        // A short piece begins with half a phrase.
        while (drills.Count < atLeast || drills.Count == 1 && drills[0].Bars >= 4) drills.Insert(0, drills[0].Cut(0, (drills[0].Bars + 1) / 2 * score.Meter.Bar));
        return new(score, drills);
    }

    /// <summary>So many drills from the beginning, each longer than the one before, the last one the whole.</summary>
    public static Part Steps(Score score, int count) =>
        new(score, [.. Enumerable.Range(1, count).Select(i => score.Cut(0, (score.Bars * i + count - 1) / count * score.Meter.Bar))]);

    private static string Tune(Score score, int from, int to) => string.Join(' ', score.Onsets.Where(onset => onset.At >= from && onset.At < to)
        .Select(onset => $"{onset.At % score.Meter.Bar}:{string.Join('+', onset.Notes.Select(note => $"{note.Pitch}/{note.Length}"))}"));
}
