namespace Quenta.Foundation;

/// <summary>The progress steps of one day.</summary>
public sealed class DailyProgressList
{
    public VadDate dt = new();
    public string latestTimeStamp = "";
    public List<AnnotationScoreProgress> values = [];

    /// <summary>A new list with the same entries.</summary>
    public DailyProgressList Copy() => new() { dt = dt, values = [.. values] };

    /// <summary>Joins two lists of the same day. Steps of the same kind on the same content become one.</summary>
    public DailyProgressList Merge(DailyProgressList other)
    {
        var joined = Copy();
        foreach (var step in other.values)
        {
            var at = joined.values.FindIndex(mine => IsSameKind(mine, step));
            if (at < 0) joined.values.Add(step);
            else joined.values[at] = Join(joined.values[at], step);
        }
        return joined;
    }

    /// <summary>
    /// Adds a new step, joined with an earlier one of its kind. The day's XP comes first, then the steps from the newest to the
    /// oldest.
    /// </summary>
    internal void Add(AnnotationScoreProgress step)
    {
        var isXP = step.type == AnnotationScoreDetailedType.XP_XP;
        step.isVg = !isXP && GameInfo.isVirtualInstrument;
        var earlier = values.Find(mine => IsSameKind(mine, step));
        var joined = earlier is null ? step.Clone() : Join(earlier, step);
        joined.fromPercentage = Math.Min(joined.fromPercentage, 100);
        joined.toPercentage = Math.Min(joined.toPercentage, 100);
        joined.instr = (int)GameInfo.currentInstrument;
        joined.updated = true;

        if (earlier is not null) values.Remove(earlier);
        if (!isXP) PutXPFirst();
        values.Insert(isXP ? 0 : 1, joined);
    }

    /// <summary>False if the day has no XP.</summary>
    internal bool MoveXPFirst()
    {
        if (values.Find(step => step.type == AnnotationScoreDetailedType.XP_XP) is not { } entry) return false;
        values.Remove(entry);
        values.Insert(0, entry);
        return true;
    }

    private void PutXPFirst()
    {
        const AnnotationScoreDetailedType XP = AnnotationScoreDetailedType.XP_XP;
        if (!MoveXPFirst()) values.Insert(0, new AnnotationScoreProgress { type = XP, contentId = XP.ToString(), instr = (int)GameInfo.currentInstrument });
    }

    private static bool IsSameKind(AnnotationScoreProgress one, AnnotationScoreProgress other) =>
        one.isVg == other.isVg && one.contentId == other.contentId && one.type == other.type;

    private static AnnotationScoreProgress Join(AnnotationScoreProgress one, AnnotationScoreProgress other) => new()
    {
        contentId = one.contentId,
        type = one.type,
        isVg = one.isVg,
        instr = other.instr,
        updated = one.updated || other.updated,
        fromPercentage = Math.Min(one.fromPercentage, other.fromPercentage),
        toPercentage = Math.Max(one.toPercentage, other.toPercentage),
        fromSeries = Math.Min(one.fromSeries, other.fromSeries),
        toSeries = Math.Max(one.toSeries, other.toSeries),
        maxSeries = Math.Max(one.maxSeries, other.maxSeries),
        fromScore = Math.Min(one.fromScore, other.fromScore),
        toScore = Math.Max(one.toScore, other.toScore),
    };
}
