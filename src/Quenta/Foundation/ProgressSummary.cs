using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>Sums up a progress record: totals, days and weeks with a reached goal, and their streaks.</summary>
internal sealed class ProgressSummary
{
    /// <summary>A day with this much XP continues a streak even if it misses the goal.</summary>
    private const int StreakKeeperXP = 30;

    // Before this day, that was the goal itself.
    private static readonly VadDate GoalChanged = new(2023, 3, 8);

    private readonly UserDataSummary _sum = new();
    private readonly VadDate _today = VadDate.Now();
    private readonly Dictionary<int, int> _xpByWeek = new() { [0] = 0 };
    private VadDate _dayBefore = new();

    private ProgressSummary()
    {
    }

    public static UserDataSummary Of(UserData data)
    {
        var summary = new ProgressSummary();
        // Days in the future come from a clock that was set back later; ignore them.
        foreach (var day in data.dailyStats.Where(day => !summary._today.IsBefore(day.dt))) summary.Add(day);
        summary.CountWeeks();
        foreach (var score in data.annotationScores) summary.Add(score);
        return summary._sum;
    }

    private void Add(DailyStats day)
    {
        var daysAgo = day.dt.DaysUntil(_today);
        _sum.daysSinceStart = Math.Max(_sum.daysSinceStart, daysAgo);
        _sum.totalGameTime += day.tm;
        _sum.totalXP += day.xp;
        _sum.maxXPInOneDay = Math.Max(_sum.maxXPInOneDay, day.xp);
        if (day.dt == _today) _sum.xpToday = day.xp;
        if (day.xp >= 250) _sum.total250XP++;
        if (day.xp >= 500) _sum.total500XP++;
        if (day.xp >= 1000) _sum.total1000XP++;
        if (day.xp >= 2000) _sum.total2000XP++;
        AddToStreak(day);

        // Weeks begin on Monday; 0 is the current one.
        var daysSinceMonday = (_today.DayOfWeek + 6) % 7;
        var week = (daysAgo + 6 - daysSinceMonday) / 7;
        _xpByWeek[week] = _xpByWeek.GetValueOrDefault(week) + day.xp;
    }

    private void AddToStreak(DailyStats day)
    {
        if (_dayBefore != day.dt.SubDays(1)) _sum.currentDailyGoalStreak = 0;
        _dayBefore = day.dt;
        if (day.xp >= VadPlayerPrefs.dailyGoalXP || (day.xp >= StreakKeeperXP && day.dt.IsBefore(GoalChanged)))
        {
            _sum.totalDailyGoals++;
            _sum.currentDailyGoalStreak++;
            _sum.maxDailyGoalStreak = Math.Max(_sum.maxDailyGoalStreak, _sum.currentDailyGoalStreak);
            if (day.dt.IsSameMonth(_today)) _sum.dailyGoalsThisMonth++;
        }
        else if (day.xp < StreakKeeperXP && day.dt != _today)
        {
            _sum.currentDailyGoalStreak = 0;
        }
    }

    private void CountWeeks()
    {
        var goal = VadPlayerPrefs.GetWeeklyGoalXP();
        for (int week = _xpByWeek.Keys.Max(), streak = 0; week >= 0; week--)
        {
            streak = _xpByWeek.GetValueOrDefault(week) >= goal ? streak + 1 : 0;
            _sum.maxWeeklyGoalStreak = Math.Max(_sum.maxWeeklyGoalStreak, streak);
        }

        // The current week doesn't end a streak, because the player can still reach its goal.
        var current = _xpByWeek[0] >= goal ? 1 : 0;
        for (var week = 1; _xpByWeek.TryGetValue(week, out var xp) && xp >= goal; week++) current++;
        _sum.currentWeeklyGoalStreak = current;
    }

    private void Add(AnnotationScore score)
    {
        if (score.play < 100 || !APIClientSingleton.Instance.allSongAnnotationsMap.ContainsKey(score.id)) return;
        if (score.score >= GameScoreObject.PerfectedScoreLimit) _sum.songsCompletedTimingAllGreat++;
        if (score.spd >= 100) _sum.songsCompletedMaxSpeed++;
    }
}
