namespace Quenta.Foundation;

/// <summary>Totals and streaks of a progress record.</summary>
public sealed class UserDataSummary
{
    /// <summary>Seconds played.</summary>
    public float totalGameTime;

    public int totalXP;
    public int maxXPInOneDay;
    public int xpToday;
    public int daysSinceStart;
    public int totalDailyGoals;

    /// <summary>Days with at least 250 XP; the next three fields count days in the same way.</summary>
    public int total250XP;

    public int total500XP;
    public int total1000XP;
    public int total2000XP;
    public int maxDailyGoalStreak;
    public int currentDailyGoalStreak;
    public int maxWeeklyGoalStreak;
    public int currentWeeklyGoalStreak;
    public int dailyGoalsThisMonth;
    public int songsCompletedTimingAllGreat;
    public int songsCompletedMaxSpeed;
}
