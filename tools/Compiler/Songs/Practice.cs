namespace Quenta.Compiler;

/// <summary>Cuts a piece into drills.</summary>
public static class Practice
{
    private const int LongestInBars = 8;

    /// <summary>
    /// Each drill goes from the beginning to the end of the next phrase that brings something new, so each is a little longer than the last.
    /// In a long piece the beginning is left behind.
    /// </summary>
    public static Part Phrases(Score score, int atLeast = 1)
    {
        var ends = score.PhraseEnds;
        var known = new HashSet<string>();
        var drills = new List<Score>();
        for (var i = 0; i < ends.Count; i++)
        {
            var from = i == 0 ? 0 : ends[i - 1];
            if (!known.Add(Tune(score, from, ends[i]))) continue;
            var first = Enumerable.Range(0, i + 1).Select(phrase => phrase == 0 ? 0 : ends[phrase - 1])
                .First(start => start == from || ends[i] - start <= LongestInBars * score.Meter.Bar);
            drills.Add(score.Cut(first, ends[i]));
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
