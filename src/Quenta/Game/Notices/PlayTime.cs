using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Converts playing time to XP, which count toward the daily goal.</summary>
public static class PlayTime
{
    /// <summary>Above this many XP in one run, there is a bonus. It grows up to a fifth, at twice as many.</summary>
    private const int BonusFrom = 40;

    /// <summary>The day for which the unsaved time counts.</summary>
    public static VadDate Day => GameInfo.dayOfPlayTime ?? VadDate.Now();

    /// <summary>Adds the time of a frame. If a new day has begun, what was earned until then is saved for the day before.</summary>
    /// <param name="earnsXP">Otherwise, the player can still earn XP for the time so far, so it is kept for the new day.</param>
    public static void Add(float seconds, bool earnsXP, RunSetup setup)
    {
        if (GameInfo.dayOfPlayTime is not { IsToday: true })
        {
            if (earnsXP) Keep(triggerXP: true, setup);
            GameInfo.dayOfPlayTime = VadDate.Now();
        }
        GameInfo.totalPlayTimeForStats += seconds;
    }

    /// <summary>Saves the time since the last call. Seconds that don't make a whole XP are kept for the next run.</summary>
    /// <param name="triggerXP">False counts the time, but earns nothing.</param>
    public static void SaveTotalPlaytimeAndXPToDisk(bool triggerXP, RunSetup setup)
    {
        Keep(triggerXP, setup);
        VadPlayerPrefs.ForgetRun();
    }

    /// <summary>What was earned since the last call: the XP, and the seconds that they stand for.</summary>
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
        VadPlayerPrefs.AddToTotalExercisePoints(xp, seconds, Day);
        if (xp == 0) return;

        VadFirebase.LogEvent("game_points",
            new VadParameter("annotation_id", setup.Piece.Id),
            new VadParameter("play_mode", setup.Mode.ToString()),
            new VadParameter("lets_go", NavigationInfo.LetsGo.ToString()),
            new VadParameter("points", xp));
        if (before < VadPlayerPrefs.dailyGoalXP && VadPlayerPrefs.HasCompletedDailyGoalToday()) ReachDailyGoal();
    }

    private static int WithBonus(int xp) => xp + xp * Math.Clamp(xp - BonusFrom, 0, BonusFrom) / (5 * BonusFrom);

    private static void ReachDailyGoal()
    {
        GameInfo.hasReachedDailyGoal = true;
        VadPlayerPrefs.SetLastCompletedDailyGoalDate(Platform.FrameTime.WallClock);
        NotificationsManager.Instance.ScheduleIdleNotifications();
    }
}
