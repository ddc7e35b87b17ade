namespace Quenta.Profile;

/// <summary>What the player shares. Statistics use these names.</summary>
public enum ShareType
{
    CurrentDailyGoalStreak = 0,
    LongestDailyGoalStreak = 1,
    GameTime = 2,
    PlayerLevel = 3,
    Achievement = 4,
    CurrentWeeklyGoalStreak = 5,
    LongestWeeklyGoalStreak = 6,
    TotalXP = 7,
    MaxXP = 8,
}
