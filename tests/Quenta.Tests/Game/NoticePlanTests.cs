/*
 * Checks which milestone, record, weekly goal and bar a notice shows after a run, and how the
 * streak counts. Most plans are built directly by Plan and need no stored data. The test of the
 * record to beat goes through NoticePlan.Make instead, so it first needs an Installation, stored
 * XP and the progress that was last shown.
 */
using Quenta.Foundation;
using Quenta.Game;

namespace Quenta.Tests.Game;

public sealed class NoticePlanTests
{
    // XP before and after a run, and the record before it; then the milestone that is shown, and the target of the bar
    [Theory]
    [InlineData(240, 260, 300, 250, 250)]
    [InlineData(45, 55, 300, null, 50)]
    [InlineData(40, 260, 300, null, 50)]
    [InlineData(260, 280, 300, null, 300)]
    [InlineData(260, 510, 300, 500, 300)]
    [InlineData(310, 320, 300, null, 500)]
    [InlineData(2100, 2110, 2500, null, 2500)]
    [InlineData(2100, 2110, 2000, null, 2000)]
    public void Only_the_first_new_milestone_is_shown(int before, int after, int record, int? shown, int target)
    {
        // From 240 to 260 XP, 250 is both shown and the target. From 45 to 55, 50 is only the
        // target. From 260 to 510, the milestone is 500 while the bar aims at the record of 300.
        var plan = Plan(before, after, record);
        Assert.Equal((shown, target), (plan.ShowsMilestone ? plan.Milestone : null, plan.BarTarget));
    }

    [Theory]
    [InlineData(290, 310, false, true, true, false)]
    [InlineData(290, 310, true, false, true, false)]
    [InlineData(299, 300, false, true, true, false)]
    [InlineData(300, 302, false, false, false, false)]
    [InlineData(100, 103, false, false, true, false)]
    [InlineData(4999, 5000, true, false, false, true)]
    [InlineData(5000, 5002, true, false, false, false)]
    public void A_record_and_the_weekly_goal_are_shown_once_and_small_gains_bring_no_bar(int before, int after, bool hasSeenRecord, bool showsRecord, bool showsBar, bool showsWeek)
    {
        // The record is 300 here, and reaching it exactly counts, as 299 to 300 shows. Without a
        // record, a gain of 3 brings the bar and a gain of 2 does not.
        var plan = Plan(before, after, 300) with { HasSeenRecord = hasSeenRecord };
        Assert.Equal((showsRecord, showsBar, showsWeek), (plan.ShowsRecord, plan.ShowsBar, plan.ShowsWeekGoal));
        Assert.False((plan with { IsShort = true }).ShowsBar);
    }

    [Theory]
    [InlineData(432, true, 500)]
    [InlineData(480, false, 480)]
    public void The_record_to_beat_is_not_of_today(int record, bool hasSeenRecord, int target)
    {
        using var installation = new Installation();
        // Today's 440 XP already exceed a record of 432, so the bar aims at 500. A record of 480
        // is still ahead and is the target itself.
        VadPlayerPrefs.SetDailyStats([new DailyStats { dt = VadDate.Now(), xp = 440 }], []);
        GameInfo.lastShownDailyGoalProgress = 425;
        Assert.Equal(target, NoticePlan.Make(record, hasSeenRecord).BarTarget);
    }

    // The goal is 50 XP; the run raises the day's XP from 45 to 55, or exactly to the goal
    [Theory]
    [InlineData(55, 10, 5, 2)]
    [InlineData(55, 10, 6, 3)]
    [InlineData(50, 5, 5, 3)]
    [InlineData(70, 10, 0, 3)]
    public void The_streak_grows_when_the_goal_is_passed(int after, int added, int shown, int streak) =>
        Assert.Equal(streak, GoalProgress.StreakAt(shown, 3, after, added, 50));

    private static NoticePlan Plan(int before, int after, int record) => new() { Day = after, Added = after - before, Week = after, WeekGoal = 5000, Record = record };
}
