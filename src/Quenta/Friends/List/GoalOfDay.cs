using Quenta.Foundation;

namespace Quenta.Friends;

/// <summary>How a player stands with his daily goal.</summary>
/// <param name="Streak">How many days in a row he has reached it.</param>
/// <param name="IsReached">Also today.</param>
public readonly record struct GoalOfDay(int Streak, bool IsReached)
{
    /// <summary>Takes days from the newest on. Today may be empty still.</summary>
    public static GoalOfDay Of(IReadOnlyList<DailyProgressList> days)
    {
        if (days.Count == 0) return default;
        var day = days.Count > 1 && days[0].values.Count == 0 ? days[1] : days[0];
        var goal = day.values.FindLast(step => step.type == AnnotationScoreDetailedType.XP_XP) ?? new AnnotationScoreProgress();
        var yesterday = VadDate.Yesterday();
        return new GoalOfDay(day.dt.IsBefore(yesterday) ? 0 : goal.toSeries, goal.toPercentage >= 100 && !day.dt.IsBefore(yesterday) && !day.dt.IsSameDate(yesterday));
    }
}
