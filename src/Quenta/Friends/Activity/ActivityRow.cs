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
            var xp = day.values.Find(step => step.type == AnnotationScoreDetailedType.XP_XP);
            if (xp is null && !day.dt.IsSameDate(VadDate.Now())) continue;
            if (rows.LastOrDefault()?.Date.Month != day.dt.Month) rows.Add(new ActivityRow(day.dt) { Month = Localized.MonthName(day.dt.Month) });
            rows.Add(new ActivityRow(day.dt, xp?.toScore ?? 0, xp?.toSeries ?? 0, Math.Max(0, day.values.Count - 1)));
        }
        return rows;
    }

    /// <summary>Whether a flame burns: the first one for the goal, the others for XP alone.</summary>
    public bool IsLit(int flame) => flame == 0 ? HasReachedGoal : XP >= VadPlayerPrefs.experienceStarMilestones[flame];
}
