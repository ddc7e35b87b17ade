using System.Globalization;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Daily, weekly and monthly goals. XP from all instruments counts.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>The XP of the daily goal, whatever goal the player has chosen.</summary>
    public const int dailyGoalXP = 50;

    /// <summary>Reaching each of these XP totals in one day lights a flame. The first is the goal.</summary>
    public static readonly int[] experienceStarMilestones = [dailyGoalXP, 250, 500, 1000, 2000];

    private const int WeeklyGoalStep = 500;

    /// <summary>The goal chosen by the player, in exercises; 0 for none.</summary>
    public static int GetDailyGoal() => Number("DailyGoal", 0);

    public static void SetDailyGoal(int goal) => SetNumber("DailyGoal", goal);

    public static int GetDailyGoalProgressDaysAgo(int daysAgo) => XPOn(VadDate.DaysAgo(daysAgo));

    private static int XPOn(VadDate day)
    {
        return XPIn(RealRecord()) + XPIn(VirtualRecord());

        int XPIn(ProgressRecord record) => record.Data.dailyStats.FindLast(stats => stats.dt == day)?.xp ?? 0;
    }

    /// <summary>Today's XP, and the XP of the goal.</summary>
    public static (int XP, int Goal) GetDailyGoalProgress() => (GetDailyGoalProgressDaysAgo(0), dailyGoalXP);

    public static bool HasCompletedDailyGoalToday() => GetDailyGoalProgressDaysAgo(0) >= dailyGoalXP;

    /// <summary>When the daily goal was last reached. Older versions stored it in the system's date format.</summary>
    public static DateTime? LastCompletedDailyGoalDate() =>
        DateTime.TryParse(Device.Settings.GetString("LastCompletedDailyGoal"), CultureInfo.CurrentCulture, out var date) ? date : null;
    public static void SetLastCompletedDailyGoalDate(DateTime date) =>
        Device.Settings.SetString("LastCompletedDailyGoal", date.ToString("s", CultureInfo.InvariantCulture));

    /// <summary>The XP of each day, and whether they reached the goal; today comes last.</summary>
    public static (int[] XP, bool[] Reached) GetDailyGoalFromDaysAgoToNow(int daysAgo) =>
        Series(daysAgo, daysAgo + 1, day => daysAgo - day, dailyGoalXP);

    /// <summary>In units of 500 XP.</summary>
    public static int GetWeeklyGoal() => Device.Settings.GetInt("WeeklyGoalKey", 1);

    public static void SetWeeklyGoal(int goal) => Device.Settings.SetInt("WeeklyGoalKey", goal);

    public static int GetWeeklyGoalXP() => WeeklyGoalStep * GetWeeklyGoal();

    /// <summary>The XP of each week from Monday to Sunday, and whether they reached the goal; the current week comes last.</summary>
    public static (int[] XP, bool[] Reached) GetWeeklyGoalFromWeeksAgoToNow(int weeksAgo)
    {
        var firstMonday = 7 * weeksAgo + (VadDate.Now().DayOfWeek + 6) % 7;
        return Series(firstMonday, weeksAgo + 1, day => (firstMonday - day) / 7, GetWeeklyGoalXP());
    }

    public static int GetWeeklyGoalProgressWeeksAgo(int weeksAgo) => GetWeeklyGoalFromWeeksAgoToNow(weeksAgo).XP[0];

    /// <summary>The XP of each calendar month, and whether they reached five weekly goals; the current month comes last.</summary>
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

    /// <summary>The streak at the end of the last of these days.</summary>
    private static int StreakAfter(IEnumerable<DailyStats> days) => new UserData { dailyStats = [.. days] }.GetSummary().currentDailyGoalStreak;

    public static int GetCurrentWeeklyGoalStreak() => GetMergedUserDataSummary().currentWeeklyGoalStreak;

    /// <summary>Adds up the XP of each day, from the first one until today, in this many groups.</summary>
    private static (int[] XP, bool[] Reached) Series(int firstDaysAgo, int groups, Func<int, int> groupOf, int goal)
    {
        var xp = new int[groups];
        for (var daysAgo = firstDaysAgo; daysAgo >= 0; daysAgo--) xp[groupOf(daysAgo)] += GetDailyGoalProgressDaysAgo(daysAgo);
        return (xp, Array.ConvertAll(xp, sum => sum >= goal));
    }
}
