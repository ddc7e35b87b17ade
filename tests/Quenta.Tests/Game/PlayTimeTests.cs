/*
 * Checks how playing time turns into XP, and for which day it counts. Time collects in
 * GameInfo.totalPlayTimeForStats until a save converts it and leaves the remainder there for the
 * next one. Each test gets its own installation, whose clock it can set, and a stage, which is
 * destroyed before the installation.
 */
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Game;

public sealed class PlayTimeTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Stage _stage = new();

    public void Dispose()
    {
        _stage.Destroy();
        _installation.Dispose();
    }

    [Theory]
    [InlineData(4, true, 0, 4)]
    [InlineData(90, true, 20, 0)]
    [InlineData(185, true, 41, .5)]
    [InlineData(225, true, 52, 0)]
    [InlineData(270, true, 66, 0)]
    [InlineData(450, true, 120, 0)]
    [InlineData(450, false, 0, 0)]
    public void Becomes_XP_with_a_bonus_for_long_runs(float seconds, bool earnsXP, int xp, float rest)
    {
        // One XP takes 4.5 seconds: 185 seconds hold 41 of them (184.5) and leave .5. 225 seconds
        // make 50, plus a bonus of 2. Four seconds are too few and stay as they are.
        GameInfo.totalPlayTimeForStats = seconds;
        PlayTime.SaveTotalPlaytimeAndXPToDisk(earnsXP, new RunSetup());
        Assert.Equal(xp, VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0));
        Assert.Equal(rest, GameInfo.totalPlayTimeForStats);
        Assert.Equal(seconds - rest, VadPlayerPrefs.GetMergedUserDataSummary().totalGameTime);
        Assert.Equal(xp >= VadPlayerPrefs.dailyGoalXP, GameInfo.hasReachedDailyGoal);
    }

    /// <summary>A day ends at five in the morning. A player who has only listened until then can still earn XP for it.</summary>
    [Theory]
    [InlineData(true, 52, 2)]
    [InlineData(false, 0, 55)]
    public void Counts_for_the_day_on_which_it_earned_XP(bool hasPlayed, int xpBefore, int xpToday)
    {
        _installation.SetNow("2024-03-08 04:59");
        PlayTime.Add(225, earnsXP: false, new RunSetup());
        _installation.SetNow("2024-03-08 05:00");
        // If these 9 seconds earn XP, the 225 before them go to yesterday (52) and today gets 2.
        // Otherwise all 234 wait for the save below: 52 and a bonus of 3.
        PlayTime.Add(9, hasPlayed, new RunSetup());
        PlayTime.SaveTotalPlaytimeAndXPToDisk(triggerXP: true, new RunSetup());
        Assert.Equal((xpBefore, xpToday), (VadPlayerPrefs.GetDailyGoalProgressDaysAgo(1), VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0)));
        Assert.Equal(1, VadPlayerPrefs.GetCurrentDailyGoalStreak());
        Assert.Equal(!hasPlayed, NoticePlan.Make(record: 0, hasSeenRecord: false).HasReachedDayGoal);
    }
}
