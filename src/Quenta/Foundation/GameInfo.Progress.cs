namespace Quenta.Foundation;

/// <summary>The player: who it is, the XP, and what the menu still has to ask or show.</summary>
public static partial class GameInfo
{
    public static bool isLoggedIn;
    public static VadPlayerPrefs.UserLoginInfo? loginInfo;

    /// <summary>XP of both play modes.</summary>
    public static int totalXP;

    public static int totalDailyGoals;

    /// <summary>Most XP in one day.</summary>
    public static int maxXP;

    /// <summary>Today's XP.</summary>
    public static int currentXP;

    public static bool hasReachedDailyGoal;
    public static int lastShownDailyGoalProgress;

    /// <summary>Seconds played that have not become XP yet.</summary>
    public static float totalPlayTimeForStats;

    /// <summary>Percentage at which a practice is complete.</summary>
    public static int practiceCompleteThreshold = 100;

    public static bool hasPianoProgress = true;

    public static bool showRateView;
    public static bool preRateAppLoading;
    public static bool showSelectInstrument;
    public static bool showSelectMelodyRhythm;
    public static bool promoteVirtualGuitar;
    public static bool showSharePopup;
    public static bool showShareXPRecord;
    public static bool showShareLevelUpPopup;
    public static bool showShareSteakPopup;
    public static bool showShareWeeklySteakPopup;
    public static bool showShareXPPopup;

    /// <summary>Looks the piano up in the progress, for players who have made some.</summary>
    public static void DetermineHasPianoProgress() => hasPianoProgress = totalXP >= 200
        && VadPlayerPrefs.GetDailyProgressList().Exists(day => day.values.Exists(step => step.instr == (int)Instrument.Piano));

    /// <summary>Forgets the player, after all that was stored is gone.</summary>
    public static void Reset()
    {
        choice = new Choice();
        isLoggedIn = false;
        loginInfo = null;
    }
}
