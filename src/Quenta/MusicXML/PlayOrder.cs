namespace Quenta.MusicXML;

/// <summary>The measures of a part in playing order, with all repeats, endings and jumps.</summary>
internal static class PlayOrder
{
    public static IEnumerable<Measure> Of(Measure[] part)
    {
        // After a jump back, repeats are skipped and the last ending is played, until the coda brings new music.
        var (start, pass, isBack) = (0, 1, false);
        var jumps = new HashSet<int>();
        for (var i = 0; i < part.Length; i++)
        {
            var measure = part[i];
            if (measure.startsRepeat && i != start) (start, pass) = (i, 1);
            var last = LastPass(part, i);
            var leaves = measure.ending.Length > 0 && (i + 1 == part.Length || part[i + 1].ending.Length == 0);
            var isPlayed = measure.ending.Length == 0 || (isBack ? last > 1 && measure.ending.Contains(last) : pass == 1 || measure.ending.Contains(pass));
            if (isPlayed)
            {
                yield return measure;
                if (!isBack && pass < Math.Max(measure.timesPlayed, last) && measure.timesPlayed > 0)
                {
                    pass++;
                    i = start - 1;
                    continue;
                }
                if (isBack && measure.signs.ContainsKey("fine")) yield break;
                var target = isBack ? Target(part, measure, "tocoda", "coda")
                    : measure.signs.ContainsKey("dacapo") ? 0
                    : Target(part, measure, "dalsegno", "segno");
                // Each jump back is made only once.
                if (target >= 0 && (isBack || jumps.Add(i)))
                {
                    isBack = !isBack;
                    (start, pass) = (target, 1);
                    i = target - 1;
                    continue;
                }
            }
            if (leaves || (isPlayed && measure.timesPlayed > 0)) (start, pass) = (i + 1, 1);
        }
    }

    /// <summary>The measure to jump to; -1 if there is no jump. If no target has the same text as the jump, it is the first one.</summary>
    private static int Target(Measure[] part, Measure from, string jump, string target) =>
        !from.signs.TryGetValue(jump, out var text) ? -1
        : Array.FindIndex(part, measure => measure.signs.GetValueOrDefault(target) == text) is >= 0 and var named ? named
        : Array.FindIndex(part, measure => measure.signs.ContainsKey(target));

    /// <summary>The highest number among the adjacent endings here; 0 outside of endings.</summary>
    private static int LastPass(Measure[] part, int index)
    {
        var last = 0;
        for (var i = index; i >= 0 && part[i].ending.Length > 0; i--) last = Math.Max(last, part[i].ending.Max());
        for (var i = index; i < part.Length && part[i].ending.Length > 0; i++) last = Math.Max(last, part[i].ending.Max());
        return last;
    }
}
