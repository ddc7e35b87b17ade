using Quenta.Foundation;

namespace Quenta.Friends;

/// <summary>A line of somebody's activity: a day, or the name of a month above its days.</summary>
/// <param name="XP">What he earned that day.</param>
/// <param name="Streak">How many days in a row he has reached his goal, at the end of that day.</param>
/// <param name="Steps">In how many things he came forward.</param>
public sealed record ActivityRow(VadDate Date, int XP = 0, int Streak = 0, int Steps = 0)
{
    /// <summary>Null for a day.</summary>
    public string? Month { get; private init; }

    public bool HasReachedGoal => Streak > 0 && XP >= VadPlayerPrefs.dailyGoalXP;

    /// <summary>Takes days from the newest to the oldest. Today stands there also before anything is played.</summary>
    public static List<ActivityRow> Of(IEnumerable<DailyProgressList> days)
    {
        var rows = new List<ActivityRow>();
        foreach (var day in days)
        {
            if (XPOf(day) is null && !day.dt.IsSameDate(VadDate.Now())) continue;
            if (rows.LastOrDefault()?.Date.Month != day.dt.Month) rows.Add(new ActivityRow(day.dt) { Month = Localized.MonthName(day.dt.Month) });
            rows.Add(Of(day));
        }
        return rows;
    }

    public static ActivityRow Of(DailyProgressList day) =>
        new(day.dt, XPOf(day)?.toScore ?? 0, XPOf(day)?.toSeries ?? 0, day.values.Count(step => step.type != AnnotationScoreDetailedType.XP_XP));

    private static AnnotationScoreProgress? XPOf(DailyProgressList day) => day.values.Find(step => step.type == AnnotationScoreDetailedType.XP_XP);

    /// <summary>Whether a flame burns: the first one for the goal, the others for XP alone.</summary>
    public bool IsLit(int flame) => flame == 0 ? HasReachedGoal : XP >= VadPlayerPrefs.experienceStarMilestones[flame];
}
