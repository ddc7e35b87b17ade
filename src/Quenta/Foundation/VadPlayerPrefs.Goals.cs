using System.Globalization;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The goals of a day, a week and a month. XP of both play modes count.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>XP that reach the goal of a day, whatever goal the player named.</summary>
    public const int dailyGoalXP = 50;

    /// <summary>XP of one day that each light a flame. The first one is the goal.</summary>
    public static readonly int[] experienceStarMilestones = [dailyGoalXP, 250, 500, 1000, 2000];

    private const int WeeklyGoalStep = 500;

    /// <summary>The goal that the player named, in exercises; 0 for none.</summary>
    public static int GetDailyGoal() => Number("DailyGoal", 0);

    public static void SetDailyGoal(int goal) => SetNumber("DailyGoal", goal);

    public static int GetDailyGoalProgressDaysAgo(int daysAgo) => XPOn(VadDate.DaysAgo(daysAgo));

    private static int XPOn(VadDate day)
    {
        return XPIn(RealRecord()) + XPIn(VirtualRecord());

        int XPIn(ProgressRecord record) => record.Data.dailyStats.FindLast(stats => stats.dt == day)?.xp ?? 0;
    }

    /// <summary>Today's XP, and how many it takes.</summary>
    public static (int XP, int Goal) GetDailyGoalProgress() => (GetDailyGoalProgressDaysAgo(0), dailyGoalXP);

    public static bool HasCompletedDailyGoalToday() => GetDailyGoalProgressDaysAgo(0) >= dailyGoalXP;

    /// <summary>When the goal of a day was last reached. Older versions kept it as the player's system writes dates.</summary>
    public static DateTime? LastCompletedDailyGoalDate() =>
        DateTime.TryParse(Device.Settings.GetString("LastCompletedDailyGoal"), CultureInfo.CurrentCulture, out var date) ? date : null;
    public static void SetLastCompletedDailyGoalDate(DateTime date) =>
        Device.Settings.SetString("LastCompletedDailyGoal", date.ToString("s", CultureInfo.InvariantCulture));

    /// <summary>XP of each day and whether they reached the goal; today comes last.</summary>
    public static (int[] XP, bool[] Reached) GetDailyGoalFromDaysAgoToNow(int daysAgo) =>
        Series(daysAgo, daysAgo + 1, day => daysAgo - day, dailyGoalXP);

    /// <summary>In steps of 500 XP.</summary>
    public static int GetWeeklyGoal() => Device.Settings.GetInt("WeeklyGoalKey", 1);

    public static void SetWeeklyGoal(int goal) => Device.Settings.SetInt("WeeklyGoalKey", goal);

    public static int GetWeeklyGoalXP() => WeeklyGoalStep * GetWeeklyGoal();

    /// <summary>XP of each week from Monday to Sunday and whether they reached the goal; the current week comes last.</summary>
    public static (int[] XP, bool[] Reached) GetWeeklyGoalFromWeeksAgoToNow(int weeksAgo)
    {
        var firstMonday = 7 * weeksAgo + (VadDate.Now().DayOfWeek + 6) % 7;
        return Series(firstMonday, weeksAgo + 1, day => (firstMonday - day) / 7, GetWeeklyGoalXP());
    }

    public static int GetWeeklyGoalProgressWeeksAgo(int weeksAgo) => GetWeeklyGoalFromWeeksAgoToNow(weeksAgo).XP[0];

    /// <summary>XP of each calendar month and whether they reached five weekly goals; the current month comes last.</summary>
    public static (int[] XP, bool[] Reached) GetMonthlyGoalFromMonthsAgoToNow(int months)
    {
        var today = VadDate.Now();
        return Series(VadDate.DaysFromDtartOfMonthsAgo(months), months + 1, MonthOf, 5 * GetWeeklyGoalXP());

        int MonthOf(int daysAgo)
        {
            var day = VadDate.DaysAgo(daysAgo);
            return months - (12 * (today.Year - day.Year) + today.Month - day.Month);
        }
    }

    public static int GetCurrentDailyGoalStreak() => GetMergedUserDataSummary().currentDailyGoalStreak;

    public static int GetCurrentWeeklyGoalStreak() => GetMergedUserDataSummary().currentWeeklyGoalStreak;

    /// <summary>Sorts the XP of each day, from the first one until today, into so many groups.</summary>
    private static (int[] XP, bool[] Reached) Series(int firstDaysAgo, int groups, Func<int, int> groupOf, int goal)
    {
        var xp = new int[groups];
        for (var daysAgo = firstDaysAgo; daysAgo >= 0; daysAgo--) xp[groupOf(daysAgo)] += GetDailyGoalProgressDaysAgo(daysAgo);
        return (xp, Array.ConvertAll(xp, sum => sum >= goal));
    }
}
