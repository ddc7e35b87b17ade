using Quenta.Backend;

namespace Quenta.Foundation;

/// <summary>The progress steps of one day.</summary>
public sealed class DailyProgressList
{
    public VadDate dt = new();
    public string latestTimeStamp = "";
    public List<AnnotationScoreProgress> values = [];

    /// <summary>A list of its own that holds the same entries.</summary>
    public DailyProgressList Copy() => new() { dt = dt, values = [.. values] };

    /// <summary>Joins two lists of the same day: steps of the same kind on the same content become one.</summary>
    public DailyProgressList Merge(DailyProgressList other)
    {
        var joined = Copy();
        foreach (var step in other.values)
        {
            var at = joined.values.FindIndex(mine => mine.contentId == step.contentId && mine.type == step.type);
            if (at < 0) joined.values.Add(step);
            else joined.values[at] = Join(joined.values[at], step);
        }
        return joined;
    }

    public APIDailyProgress ToAPIDailyProgress() => new() { dt = dt, values = values };

    private static AnnotationScoreProgress Join(AnnotationScoreProgress one, AnnotationScoreProgress other) => new()
    {
        contentId = other.contentId,
        type = one.type,
        fromPercentage = Math.Min(one.fromPercentage, other.fromPercentage),
        toPercentage = Math.Max(one.toPercentage, other.toPercentage),
        fromSeries = Math.Min(one.fromSeries, other.fromSeries),
        toSeries = Math.Max(one.toSeries, other.toSeries),
        maxSeries = Math.Max(one.maxSeries, other.maxSeries),
        fromScore = Math.Min(one.fromScore, other.fromScore),
        toScore = Math.Max(one.toScore, other.toScore),
        instr = (int)GameInfo.currentInstrument,
    };
}
