using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>Time played becomes XP, and brings the day's goal nearer.</summary>
public static class PlayTime
{
    /// <summary>XP of one run from which a bonus grows, up to a fifth at twice as many.</summary>
    private const int BonusFrom = 40;

    /// <summary>Keeps what was played since the last time. Seconds that make no whole XP wait for the next run.</summary>
    /// <param name="triggerXP">Without it the time counts, but earns nothing.</param>
    public static void SaveTotalPlaytimeAndXPToDisk(bool triggerXP)
    {
        var secondsPerXP = VadPlayerPrefs.GetUserTimePerXP();
        var whole = (int)(GameInfo.totalPlayTimeForStats / secondsPerXP);
        if (whole == 0) return;

        GameInfo.totalPlayTimeForStats -= whole * secondsPerXP;
        var xp = triggerXP ? WithBonus(whole) : 0;
        var before = VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0);
        VadPlayerPrefs.AddToTotalExercisePoints(xp, whole * secondsPerXP);
        if (xp == 0) return;

        VadFirebase.LogEvent("game_points",
            new VadParameter("annotation_id", GameInfo.activeAnnotation?.Id ?? ""),
            new VadParameter("play_mode", GameInfo.playMode.ToString()),
            new VadParameter("lets_go", NavigationInfo.LetsGo.ToString()),
            new VadParameter("points", xp));
        if (!GameInfo.hasReachedDailyGoal && before < VadPlayerPrefs.dailyGoalXP && before + xp >= VadPlayerPrefs.dailyGoalXP) ReachDailyGoal();
    }

    private static int WithBonus(int xp) => xp + xp * Math.Clamp(xp - BonusFrom, 0, BonusFrom) / (5 * BonusFrom);

    private static void ReachDailyGoal()
    {
        GameInfo.hasReachedDailyGoal = true;
        VadPlayerPrefs.SetLastCompletedDailyGoalDate(Platform.FrameTime.WallClock);
        NotificationsManager.Instance.ScheduleIdleNotifications();
    }
}
