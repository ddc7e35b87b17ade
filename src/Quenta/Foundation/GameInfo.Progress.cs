namespace Quenta.Foundation;

/// <summary>The player: login, XP, and questions that the menu still has to ask.</summary>
public static partial class GameInfo
{
    public static bool isLoggedIn;

    /// <summary>Use <see cref="VadPlayerPrefs.SaveUserLoginInfo"/> to save it, too.</summary>
    public static VadPlayerPrefs.UserLoginInfo? loginInfo;

    /// <summary>XP on all instruments.</summary>
    public static int totalXP { get; private set; }

    /// <summary>Today's XP.</summary>
    public static int currentXP { get; private set; }

    /// <summary>The most XP in one day.</summary>
    public static int maxXP { get; private set; }

    public static bool hasReachedDailyGoal;
    public static int lastShownDailyGoalProgress;

    /// <summary>Seconds played that haven't been turned into XP yet.</summary>
    public static float totalPlayTimeForStats;

    /// <summary>The day for which they count; null for today.</summary>
    public static VadDate? dayOfPlayTime;

    /// <summary>The menu should ask for the player's instrument.</summary>
    public static bool showSelectInstrument;

    public static void SetXP(int total, int today, int record) => (totalXP, currentXP, maxXP) = (total, today, record);

    /// <summary>Resets everything about the player, after the stored data was deleted.</summary>
    public static void Reset()
    {
        choice = new Choice();
        isLoggedIn = false;
        loginInfo = null;
        introducedChords = [];
        SetXP(total: 0, today: 0, record: 0);
        hasReachedDailyGoal = showSelectInstrument = false;
        lastShownDailyGoalProgress = 0;
        (totalPlayTimeForStats, dayOfPlayTime) = (0, null);
        SongsListInfo.Reset();
    }
}
