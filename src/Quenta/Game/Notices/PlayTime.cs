using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Time played becomes XP, and brings the day's goal nearer.</summary>
public static class PlayTime
{
    /// <summary>XP of one run from which a bonus grows, up to a fifth at twice as many.</summary>
    private const int BonusFrom = 40;

    /// <summary>Keeps what was played since the last time. Seconds that make no whole XP wait for the next run.</summary>
    /// <param name="triggerXP">Without it the time counts, but earns nothing.</param>
    /// <param name="setup">What was played.</param>
    public static void SaveTotalPlaytimeAndXPToDisk(bool triggerXP, RunSetup setup)
    {
        Keep(triggerXP, setup);
        VadPlayerPrefs.ForgetRun();
    }

    /// <summary>What was played since the last time, in XP and in the seconds that made them.</summary>
    public static (int XP, float Seconds) Earned(bool triggerXP)
    {
        var secondsPerXP = VadPlayerPrefs.GetUserTimePerXP();
        var whole = (int)(GameInfo.totalPlayTimeForStats / secondsPerXP);
        return (triggerXP ? WithBonus(whole) : 0, whole * secondsPerXP);
    }

    private static void Keep(bool triggerXP, RunSetup setup)
    {
        var (xp, seconds) = Earned(triggerXP);
        if (seconds == 0) return;

        GameInfo.totalPlayTimeForStats -= seconds;
        var before = VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0);
        VadPlayerPrefs.AddToTotalExercisePoints(xp, seconds);
        if (xp == 0) return;

        VadFirebase.LogEvent("game_points",
            new VadParameter("annotation_id", setup.Piece.Id),
            new VadParameter("play_mode", setup.Mode.ToString()),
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
