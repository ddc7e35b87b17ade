/*
 * Checks how the daily list becomes the rows, goals and levels shown among friends. Day builds one
 * day with its XP entry and any further steps, ActivityRow.Of and GoalOfDay.Of turn days into what
 * is shown, and one test draws a cell on a headless stage. The clock stands at 2 March 2024, so
 * that two days back is already February.
 */
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tests.Friends;

public sealed class ActivityRowTests : IDisposable
{
    private readonly Installation _installation = new("2024-03-02 12:00");

    public void Dispose() => _installation.Dispose();

    [Fact]
    public void Days_are_listed_by_month_with_their_XP_and_flames()
    {
        // The days are 2 March, 1 March and 29 February, so a heading has to appear before the
        // first and the last. The 40 XP of today light no flame despite a streak of 9.
        var rows = ActivityRow.Of([Day(0, xp: 40, streak: 9), Day(1, xp: 600, streak: 4, steps: 3), Day(2, xp: 70, streak: 0)]);
        Assert.Equal(["March", "40 +0 -----", "600 +3 111--", "February", "70 +0 -----"],
            rows.Select(row => row.Month ?? $"{row.XP} +{row.Steps} {string.Concat(Enumerable.Range(0, 5).Select(flame => row.IsLit(flame) ? '1' : '-'))}"));
    }

    /// <summary>
    /// The null stands for today's row, which has no month because it is not a heading. Yesterday
    /// has no XP and gets no row.
    /// </summary>
    [Fact]
    public void Only_today_is_listed_without_XP() =>
        Assert.Equal(["March", null], ActivityRow.Of([new DailyProgressList { dt = VadDate.Now() }, new DailyProgressList { dt = VadDate.Yesterday() }]).Select(row => row.Month));

    /// <summary>
    /// With 20 XP the goal is missed. The streak is still shown for today, since there is time
    /// left, but not for yesterday; 50 XP are enough on either day.
    /// </summary>
    [Theory]
    [InlineData(0, 20, true)]
    [InlineData(1, 20, false)]
    [InlineData(1, 50, true)]
    public void Only_today_may_still_reach_the_goal(int daysAgo, int xp, bool showsStreak) =>
        Assert.Equal(showsStreak, ActivityRow.Of(Day(daysAgo, xp, streak: 4)).ShowsStreak);

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Only_XP_has_a_tail(int xp, bool hasTail)
    {
        using var headless = new Headless();
        var cell = headless.Stage.Scenes.Add(new DailyProgressCell { Width = 1280, Height = DailyProgressCell.CellHeight });
        cell.Configure(ActivityRow.Of(Day(0, xp, streak: 0)));
        // The positions compared below are known after the stage has been stepped. A tail shows as
        // a first child that reaches further right than the head.
        headless.Step();
        Assert.Equal(hasTail, cell.Children[0].Bounds.Right > cell.Find<Head>()!.Bounds.Right);
    }

    /// <summary>
    /// Today's percentage decides whether the goal is reached. Yesterday's streak of 4 still stands
    /// but leaves today's goal open, and a streak that ended two days ago counts as 0.
    /// </summary>
    [Theory]
    [InlineData(0, 100, 4, true)]
    [InlineData(0, 60, 4, false)]
    [InlineData(1, 100, 4, false)]
    [InlineData(2, 100, 0, false)]
    public void The_daily_goal_counts_today_and_the_streak_since_yesterday(int daysAgo, int percentage, int streak, bool isReached)
    {
        var day = Day(daysAgo, xp: 50, streak: 4, percentage: percentage);
        Assert.Equal(new GoalOfDay(streak, isReached), GoalOfDay.Of([day]));
        // Today may not have any steps yet.
        if (daysAgo > 0) Assert.Equal(new GoalOfDay(streak, isReached), GoalOfDay.Of([new DailyProgressList { dt = VadDate.Now() }, day]));
    }

    /// <summary>
    /// Decimals are cut off, not rounded: 5 thirds are 1.66.
    /// </summary>
    [Theory]
    [InlineData(0, "0.0")]
    [InlineData(1, "0.33")]
    [InlineData(3, "1.0")]
    [InlineData(5, "1.66")]
    [InlineData(12, "4.0")]
    public void A_level_is_shown_in_thirds(int total, string text) => Assert.Equal(text, PlayerLevelText.Of(new UserLevel { total = total }));

    /// <summary>
    /// Puts the XP entry first, as in the stored lists, with the XP as score and the streak as
    /// series. The other steps are there to be counted.
    /// </summary>
    private static DailyProgressList Day(int daysAgo, int xp, int streak, int steps = 0, int percentage = 100) => new()
    {
        dt = VadDate.DaysAgo(daysAgo),
        values =
        [
            new AnnotationScoreProgress { type = AnnotationScoreDetailedType.XP_XP, toScore = xp, toSeries = streak, toPercentage = percentage },
            .. Enumerable.Range(0, steps).Select(_ => new AnnotationScoreProgress { type = AnnotationScoreDetailedType.SongPlay_Normal }),
        ],
    };
}
