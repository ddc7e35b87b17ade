using Quenta.Foundation;

namespace Quenta.Profile;

/// <summary>The badges that players can earn, with their current levels. Nothing is stored: they are calculated from the player's progress.</summary>
public static class AchievementsListProvider
{
    public static AchievementObject[] GetAchievements()
    {
        var sum = VadPlayerPrefs.GetMergedUserDataSummary();
        return
        [
            new(AchievementBadgeType.TotalXP, [250, 500, 1000, 2000, 7500, 12500, 20000, 30000, 50000], sum.totalXP),
            new(AchievementBadgeType.DayXP, [100, 200, 300, 400, 600, 800, 1000, 1250, 1500], sum.maxXPInOneDay, sum.xpToday),
            new(AchievementBadgeType.DayStreak, [2, 4, 7, 14, 21, 28, 35, 42, 49], sum.maxDailyGoalStreak, sum.currentDailyGoalStreak),
            new(AchievementBadgeType.DayGoal, [3, 10, 20, 35, 60, 100, 150, 250, 400], sum.totalDailyGoals),
            new(AchievementBadgeType.SongsGreat, [5, 10, 15, 20, 40, 80, 100, 120, 140], sum.songsCompletedTimingAllGreat),
            new(AchievementBadgeType.SongsMaxSpeed, [3, 5, 10, 20, 40, 80, 100, 120, 140], sum.songsCompletedMaxSpeed),
            new(AchievementBadgeType.Monthly, [14], sum.dailyGoalsThisMonth),
            new(AchievementBadgeType.Share, [1, 5, 10, 15, 20, 25, 30, 35, 40], VadPlayerPrefs.GetSharedCount()),
        ];
    }

    /// <summary>Badges that have reached a new level since the earlier list, the highest level first.</summary>
    public static AchievementObject[] GetLeveledUpAchievements(AchievementObject[] oldAchievements) =>
    [
        .. GetAchievements().Zip(oldAchievements)
            .Where(pair => pair.First.badgeType == pair.Second.badgeType && pair.First.currentLevel > pair.Second.currentLevel)
            .Select(pair => pair.First)
            .OrderByDescending(badge => badge.currentLevel).ThenByDescending(badge => badge.priority),
    ];
}
