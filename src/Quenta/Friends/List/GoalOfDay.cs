using Quenta.Foundation;

namespace Quenta.Friends;

/// <summary>A player's progress toward the daily goal.</summary>
/// <param name="Streak">Days in a row with a reached goal.</param>
/// <param name="IsReached">Whether it is reached today.</param>
public readonly record struct GoalOfDay(int Streak, bool IsReached)
{
    /// <summary>Expects the newest day first. Today may still be empty.</summary>
    public static GoalOfDay Of(IReadOnlyList<DailyProgressList> days)
    {
        if (days.Count == 0) return default;
        var day = days.Count > 1 && days[0].values.Count == 0 ? days[1] : days[0];
        var goal = day.values.FindLast(step => step.type == AnnotationScoreDetailedType.XP_XP) ?? new AnnotationScoreProgress();
        var yesterday = VadDate.Yesterday();
        return new GoalOfDay(day.dt.IsBefore(yesterday) ? 0 : goal.toSeries, goal.toPercentage >= 100 && !day.dt.IsBefore(yesterday) && !day.dt.IsSameDate(yesterday));
    }
}
