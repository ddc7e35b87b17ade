namespace Quenta.MusicXML;

/// <summary>The measures of a part in playing order, with all repeats, endings and jumps.</summary>
internal static class PlayOrder
{
    public static IEnumerable<Measure> Of(Measure[] part)
    {
        // After a jump, repeats are skipped and the last ending is played.
        var (start, pass, hasJumped) = (0, 1, false);
        for (var i = 0; i < part.Length; i++)
        {
            var measure = part[i];
            if (measure.startsRepeat && i != start) (start, pass) = (i, 1);
            var last = LastPass(part, i);
            var leaves = measure.ending.Length > 0 && (i + 1 == part.Length || part[i + 1].ending.Length == 0);
            var isPlayed = measure.ending.Length == 0 || (hasJumped ? last > 1 && measure.ending.Contains(last) : pass == 1 || measure.ending.Contains(pass));
            if (isPlayed)
            {
                yield return measure;
                if (!hasJumped && pass < Math.Max(measure.timesPlayed, last) && measure.timesPlayed > 0)
                {
                    pass++;
                    i = start - 1;
                    continue;
                }
                if (hasJumped && measure.signs.Contains("fine")) yield break;
                var target = hasJumped ? measure.signs.Contains("tocoda") ? Find(part, "coda") : -1
                    : measure.signs.Contains("dacapo") ? 0
                    : measure.signs.Contains("dalsegno") ? Find(part, "segno") : -1;
                if (target >= 0)
                {
                    hasJumped = true;
                    i = target - 1;
                    continue;
                }
            }
            if (leaves || (isPlayed && measure.timesPlayed > 0)) (start, pass) = (i + 1, 1);
        }
    }

    private static int Find(Measure[] part, string sign) => Array.FindIndex(part, measure => measure.signs.Contains(sign));

    /// <summary>The highest number among the adjacent endings here; 0 outside of endings.</summary>
    private static int LastPass(Measure[] part, int index)
    {
        var last = 0;
        for (var i = index; i >= 0 && part[i].ending.Length > 0; i--) last = Math.Max(last, part[i].ending.Max());
        for (var i = index; i < part.Length && part[i].ending.Length > 0; i++) last = Math.Max(last, part[i].ending.Max());
        return last;
    }
}
