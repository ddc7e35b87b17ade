namespace Quenta.Foundation;

/// <summary>The player: who it is, the XP, and what the menu still has to ask.</summary>
public static partial class GameInfo
{
    public static bool isLoggedIn;

    /// <summary><see cref="VadPlayerPrefs.SaveUserLoginInfo"/> also keeps it.</summary>
    public static VadPlayerPrefs.UserLoginInfo? loginInfo;

    /// <summary>XP of both play modes.</summary>
    public static int totalXP { get; private set; }

    /// <summary>Today's XP.</summary>
    public static int currentXP { get; private set; }

    /// <summary>Most XP in one day.</summary>
    public static int maxXP { get; private set; }

    public static bool hasReachedDailyGoal;
    public static int lastShownDailyGoalProgress;

    /// <summary>Seconds played that have not become XP yet.</summary>
    public static float totalPlayTimeForStats;

    /// <summary>The menu asks once which instrument is played.</summary>
    public static bool showSelectInstrument;

    public static void SetXP(int total, int today, int record) => (totalXP, currentXP, maxXP) = (total, today, record);

    /// <summary>Forgets the player, after all that was stored is gone.</summary>
    public static void Reset()
    {
        choice = new Choice();
        isLoggedIn = false;
        loginInfo = null;
    }
}
