using Quenta.Foundation;

namespace Quenta.Profile;

/// <summary>A badge on the profile, with its name there.</summary>
public sealed record ShelfEntry(string Name, Badge Badge)
{
    /// <summary>Shown until the badge is earned.</summary>
    public string SoFar { get; private init; } = "";

    /// <summary>A badge with the number 0 is shown as not earned yet.</summary>
    public bool IsEarned => Badge.Number > 0;

    public static ShelfEntry[] Streaks(UserDataSummary sum, int level)
    {
        var best = VadPlayerPrefs.experienceStarMilestones.LastOrDefault(milestone => milestone <= sum.maxXPInOneDay);
        return
        [
            new(Localized.String("PROFILE_DAY_STREAK", "Day streak"), Badge.CurrentDailyGoalStreak(sum.currentDailyGoalStreak)),
            new(Localized.String("PROFILE_LONGEST_STREAK", "Longest streak"), Badge.LongestDailyGoalStreak(sum.maxDailyGoalStreak)),
            new(Localized.String("PROFILE_WEEK_STREAK", "Week streak"), Badge.CurrentWeeklyGoalStreak(sum.currentWeeklyGoalStreak)),
            new(Localized.String("PROFILE_HOURS_PLAYED", "Hours played"), Badge.GameTime(sum.totalGameTime)) { SoFar = Badge.PlayTimeText((int)sum.totalGameTime) },
            new(Localized.String("PROFILE_PLAYER_LEVEL", "Player level"), Badge.PlayerLevel(level)),
            new(Localized.String("PROFILE_DAY_XP", "XP in one day"), Badge.DayXP(best)),
        ];
    }

    /// <summary>How many days have reached each milestone. Milestones never reached come last: they are hidden, and would leave a gap.</summary>
    public static ShelfEntry[] Milestones(UserDataSummary sum)
    {
        int[] days = [sum.totalDailyGoals, sum.total250XP, sum.total500XP, sum.total1000XP, sum.total2000XP];
        ShelfEntry[] all =
        [
            new(Localized.String("PROFILE_LONGEST_WEEK_STREAK", "Best week streak"), Badge.LongestWeeklyGoalStreak(sum.maxWeeklyGoalStreak)),
            .. days.Select((count, i) => new ShelfEntry(
                Localized.StringForCount("STREAK_DAYS", "{0} [day,days]", count), Badge.DayXP(count > 0 ? VadPlayerPrefs.experienceStarMilestones[i] : 0))),
        ];
        return [.. all.OrderByDescending(entry => entry.IsEarned)];
    }
}
