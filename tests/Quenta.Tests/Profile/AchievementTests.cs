/*
 * Checks how results turn into badge levels, progress figures and texts, and which badges count as
 * risen. The tests on single badges pass the best and current values themselves, while the last
 * one stores daily XP and lets GetAchievements build the list from it. GetLeveledUpAchievements
 * compares an older list with what is stored at the moment of the call, so the older list must be
 * read before new results are stored. The clock is set to a day in March, on which an expected
 * title depends.
 */
using Quenta.Foundation;
using Quenta.Profile;

namespace Quenta.Tests.Profile;

public sealed class AchievementTests : IDisposable
{
    private readonly Installation _installation = new("2024-03-13 12:00");

    public void Dispose() => _installation.Dispose();

    /// <summary>
    /// A row reads "level/last level progress/next threshold completion description|achieved text".
    /// With -1 as the current value, the best value is the progress: 2000 of 7500 gives 0.27. DayXP
    /// shows the difference: the best of 450 decides level 4, but the bar shows the current 120 of
    /// 600. Rounding makes 249 of 250 print as 1.00 although the level is still 0, and 60000 stays
    /// at level 9 with the completion capped at 1.00.
    /// </summary>
    [Theory]
    [InlineData(AchievementBadgeType.TotalXP, 249, -1, "0/9 249/250 1.00 Earn 250 XP|You have earned 0 XP!")]
    [InlineData(AchievementBadgeType.TotalXP, 250, -1, "1/9 250/500 0.50 Earn 500 XP|You have earned 250 XP!")]
    [InlineData(AchievementBadgeType.TotalXP, 2000, -1, "4/9 2000/7500 0.27 Earn 7\u2009500 XP|You have earned 2\u2009000 XP!")]
    [InlineData(AchievementBadgeType.TotalXP, 60000, -1, "9/9 60000/50000 1.00 Earn 50\u2009000 XP|You have earned 50\u2009000 XP!")]
    [InlineData(AchievementBadgeType.DayXP, 450, 120, "4/9 120/600 0.20 Earn 600 XP in one day|You have earned 400 XP in one day!")]
    [InlineData(AchievementBadgeType.DayGoal, 12, -1, "2/9 12/20 0.60 Reach your daily goal 20 times|You have reached your daily goal 10 times!")]
    [InlineData(AchievementBadgeType.Monthly, 13, -1, "0/1 13/14 0.93 Reach daily goal 14 times this month|You reached your daily goal 0 times this month!")]
    [InlineData(AchievementBadgeType.Share, 1, -1, "1/9 1/5 0.20 Share a badge|You shared a badge, thank you!")]
    public void The_levels_of_a_badge(AchievementBadgeType type, int best, int now, string expected)
    {
        var levels = AchievementsListProvider.GetAchievements().Single(badge => badge.badgeType == type).levels;
        var badge = new AchievementObject(type, levels, best, now);
        Assert.Equal(expected, FormattableString.Invariant(
            $"{badge.currentLevel}/{badge.maxLevel} {badge.currentProgress}/{badge.nextProgress} {badge.currentProgressCompletion:F2} {badge.description}|{badge.achievedDescription}"));
    }

    [Fact]
    public void Trainers_are_measured_against_the_last_level_and_without_levels_the_level_is_0()
    {
        // A best of 2 reaches the first threshold, so the subtitle aims at 4, yet completion is 2
        // / 8 = .25.
        var chords = new AchievementObject(AchievementBadgeType.Chords, [2, 4, 8], 2);
        Assert.Equal((1, 4, 8, .25f), (chords.currentLevel, chords.subtitleProgress, chords.nextProgress, chords.currentProgressCompletion));
        // Without thresholds there is nothing to index or divide by, so a best of 5 must still
        // give zeros.
        var none = new AchievementObject(AchievementBadgeType.None, [], 5);
        Assert.Equal((0, 0, 0f, ""), (none.currentLevel, none.nextProgress, none.currentProgressCompletion, none.title));
    }

    [Fact]
    public void New_levels_are_sorted_by_level_and_then_by_rank()
    {
        // 500 XP in total and on one day, compared with a list from the day before.
        VadPlayerPrefs.SetDailyStats([new DailyStats { dt = VadDate.Yesterday(), xp = 450 }], []);
        var before = AchievementsListProvider.GetAchievements();
        // The total goes from 450 to 1060 and the best day from 450 to 610. Higher levels come
        // first; the two badges at level 1 are ordered by rank.
        VadPlayerPrefs.SetDailyStats([new DailyStats { dt = VadDate.Yesterday(), xp = 450 }, new DailyStats { dt = VadDate.Now(), xp = 610 }], []);
        VadPlayerPrefs.SetHasSharedBadge();
        Assert.Equal(["Shredder 5", "Legend 3", "Enthusiast 1", "Community 1"], Risen(before));
        // Only badges in the old list are compared, so a list of one can report just that one.
        Assert.Equal(["Legend 3"], Risen(before[..1]));
        Assert.Empty(Risen(AchievementsListProvider.GetAchievements()));
        Assert.Equal("March", before[6].title);

        static IEnumerable<string> Risen(AchievementObject[] old) =>
            AchievementsListProvider.GetLeveledUpAchievements(old).Select(badge => $"{badge.title} {badge.currentLevel}");
    }
}
