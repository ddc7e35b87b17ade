/*
 * Checks the totals, streaks and goals computed from a player's daily XP. Days are written as
 * short texts such as "3-4:300" for 300 XP on 4 March, which Days turns into DailyStats. They go
 * either into UserData, whose GetSummary is tested, or into VadPlayerPrefs for the lists by day,
 * week and month. The clock stands at 13 March 2024, a Wednesday, unless a test moves it.
 */
using Quenta.Foundation;

namespace Quenta.Tests.Foundation;

public sealed class SummaryTests : IDisposable
{
    private readonly Installation _installation = new("2024-03-13 12:00");

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// Both times belong to 13 March, since a day lasts until five in the morning, and so must give
    /// the same numbers.
    /// </summary>
    [Theory]
    [InlineData("2024-03-13 12:00")]
    [InlineData("2024-03-14 02:00")]
    public void Totals_and_streaks(string now)
    {
        _installation.SetNow(now);
        // Five days reach the daily goal; 40 and 45 XP do not. The 45 of 12 March neither counts
        // nor breaks the streak, so 11 and 13 March make 2. The current week has 160 XP so far,
        // which is short of the weekly goal but leaves the streak of the two weeks before intact.
        var summary = Summary("2-26:600 3-4:300 3-5:250 3-10:40 3-11:60 3-12:45 3-13:55");
        Assert.Equal(1350, summary.totalXP);
        Assert.Equal(55, summary.xpToday);
        Assert.Equal(16, summary.daysSinceStart);
        Assert.Equal(5, summary.totalDailyGoals);
        Assert.Equal(4, summary.dailyGoalsThisMonth);
        Assert.Equal(2, summary.currentDailyGoalStreak);
        Assert.Equal((3, 1, 0), (summary.total250XP, summary.total500XP, summary.total1000XP));
        Assert.Equal((2, 2), (summary.currentWeeklyGoalStreak, summary.maxWeeklyGoalStreak));
    }

    /// <summary>
    /// A day with 40 XP bridges a streak without adding to it, while one with 20 XP or none ends
    /// it. Today, 13 March, may still be short of the goal without ending anything. The last row is
    /// out of order and holds a day in the future, which is not counted.
    /// </summary>
    [Theory]
    [InlineData("", 0, 0)]
    [InlineData("3-10:60 3-11:60 3-13:60", 1, 2)]
    [InlineData("3-11:60 3-12:40 3-13:60", 2, 2)]
    [InlineData("3-11:60 3-12:20 3-13:60", 1, 1)]
    [InlineData("3-11:60 3-12:60 3-13:10", 2, 2)]
    [InlineData("3-11:60 3-14:60 3-12:60", 2, 2)]
    public void A_streak_of_days(string days, int current, int longest)
    {
        var summary = Summary(days);
        Assert.Equal((current, longest), (summary.currentDailyGoalStreak, summary.maxDailyGoalStreak));
    }

    [Fact]
    public void Thirty_XP_was_enough_until_March_2023()
    {
        _installation.SetNow("2023-03-09 12:00");
        // The same 35 XP reach the goal on 7 March but no longer on 8 March.
        Assert.Equal(1, Summary("3-7:35 3-8:35", 2023).totalDailyGoals);
    }

    [Fact]
    public void A_goal_of_zero_is_reached_in_every_recorded_week()
    {
        VadPlayerPrefs.SetWeeklyGoal(0);
        // Even the week whose one entry has 0 XP counts as reached.
        Assert.Equal(2, Summary("3-5:60 3-13:0").currentWeeklyGoalStreak);
    }

    [Fact]
    public void Goals_by_day_week_and_month()
    {
        VadPlayerPrefs.SetWeeklyGoal(2);
        // The two lists are added together. The week from Monday, 11 March, has 500 + 7 + 500 =
        // 1007, and Sunday, 10 March, with its 900 falls into the week before. March has 10 + 900
        // + 1007 = 1917. The month's goal lies at exactly 5000, as January misses it by one.
        VadPlayerPrefs.SetDailyStats(Days("1-15:4999 2-1:4000 2-29:1000 3-1:10 3-10:900 3-11:500 3-13:500", 2024), Days("3-12:7", 2024));
        Assert.Equal([900, 500, 7, 500], VadPlayerPrefs.GetDailyGoalFromDaysAgoToNow(3).XP);
        Assert.Equal([900, 1007], VadPlayerPrefs.GetWeeklyGoalFromWeeksAgoToNow(1).XP);
        Assert.Equal([false, true], VadPlayerPrefs.GetWeeklyGoalFromWeeksAgoToNow(1).Reached);
        Assert.Equal([4999, 5000, 1917], VadPlayerPrefs.GetMonthlyGoalFromMonthsAgoToNow(2).XP);
        Assert.Equal([false, true, false], VadPlayerPrefs.GetMonthlyGoalFromMonthsAgoToNow(2).Reached);
    }

    private static UserDataSummary Summary(string days, int year = 2024) => new UserData { dailyStats = Days(days, year) }.GetSummary();

    /// <summary>
    /// Splitting at both signs turns "3-4:300" into month, day and XP. The year is the same for the
    /// whole text, and an empty text gives an empty list.
    /// </summary>
    private static List<DailyStats> Days(string days, int year) =>
    [
        .. from day in days.Split(' ', StringSplitOptions.RemoveEmptyEntries)
           let parts = day.Split('-', ':')
           select new DailyStats { dt = new VadDate(year, int.Parse(parts[0]), int.Parse(parts[1])), xp = int.Parse(parts[2]) },
    ];
}
