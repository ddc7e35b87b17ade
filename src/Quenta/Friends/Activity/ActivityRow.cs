using Quenta.Foundation;

namespace Quenta.Friends;

/// <summary>A row of a player's activity: a day, or the name of a month above its days.</summary>
/// <param name="XP">XP earned on that day.</param>
/// <param name="Streak">Days in a row with a reached goal, at the end of that day.</param>
/// <param name="Steps">Number of pieces, exercises and trainers with progress.</param>
public sealed record ActivityRow(VadDate Date, int XP = 0, int Streak = 0, int Steps = 0)
{
    /// <summary>Null if the row is a day.</summary>
    public string? Month { get; private init; }

    public bool HasReachedGoal => Streak > 0 && XP >= VadPlayerPrefs.dailyGoalXP;

    /// <summary>Today can still continue the streak; an earlier day without the goal has ended it.</summary>
    public bool ShowsStreak => HasReachedGoal || (Streak > 0 && Date.IsSameDate(VadDate.Now()));

    /// <summary>Expects the newest day first. Today has a row even before anything is played.</summary>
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

    /// <summary>Whether a flame burns: the first one for the goal, the others for XP.</summary>
    public bool IsLit(int flame) => flame == 0 ? HasReachedGoal : XP >= VadPlayerPrefs.experienceStarMilestones[flame];
}
