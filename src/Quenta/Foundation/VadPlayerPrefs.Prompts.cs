using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Which pages and popups of the first days the player has seen.</summary>
public static partial class VadPlayerPrefs
{
    public static bool HasShownTutorial() => Flag("HasShownTutorial");
    public static void SetHasShownTutorial(bool value) => SetFlag("HasShownTutorial", value);

    public static bool HasCompletedTooltips() => Flag("HasCompletedTooltips", true);
    public static void SetHasCompletedTooltips(bool value) => SetFlag("HasCompletedTooltips", value);

    public static bool HasPracticed() => Flag("HasPracticed", true);
    public static void SetHasPracticed(bool value) => SetFlag("HasPracticed", value);

    public static bool HasSeenProgressPopup() => Flag("HasSeenProgressPopupKey", true);
    public static void SetHasSeenProgressPopup(bool value) => SetFlag("HasSeenProgressPopupKey", value);

    public static bool HasSeenGameModePopup() => Flag("HasSeenGameModePopup");
    public static void SetHasSeenGameModePopup(bool value) => SetFlag("HasSeenGameModePopup", value);

    public static bool HasSeenLetsGoPopup() => Flag("HasSeenLetsGoPopup");
    public static void SetHasSeenLetsGoPopup(bool value) => SetFlag("HasSeenLetsGoPopup", value);

    public static bool HasSeenNagCreateAccountToday() => Flag(Today("HasSeenNagCreateAccount-"));
    public static void SetHasSeenNagCreateAccountToday(bool value) => SetFlag(Today("HasSeenNagCreateAccount-"), value);

    public static bool HasCompletedPreDailyGoal() => Flag("HasCompletedPreDailyGoal");
    public static void SetHasCompletedPreDailyGoal(bool value) => SetFlag("HasCompletedPreDailyGoal", value);

    public static bool HasSeenSetWeeklyGoal() => Flag("HasSeenSetWeeklyGoalKey");
    public static void SetHasSeenSetWeeklyGoal(bool value) => SetFlag("HasSeenSetWeeklyGoalKey", value);

    public static bool HasScheduledTutorialNotification() => Flag("HasScheduledTutorialNotification");
    public static void SetHasScheduledTutorialNotification(bool value) =>
        SetFlag("HasScheduledTutorialNotification", value);

    public static bool HasSeenTunerToday() => Flag(Today("HasSeenTunerToday2-"));
    public static void SetHasSeenTunerToday(bool value) => SetFlag(Today("HasSeenTunerToday2-"), value);

    public static bool HasSeenPromoteTrainerToday() => Flag(Today("HasSeenPromoteTrainerTodayKey-"));
    public static void SetHasSeenPromoteTrainerToday(bool value) =>
        SetFlag(Today("HasSeenPromoteTrainerTodayKey-"), value);

    public static bool GetHasShownSecondPreRateView() => Bit("HasShownSecondPreRateView", true);
    public static void SetHasShownSecondPreRateView(bool value) => SetBit("HasShownSecondPreRateView", value);

    public static int GetNextShowPreRateViewXP() => Device.Settings.GetInt("NextShownPreRateViewXP", 600);
    public static void SetNextShowPreRateViewXP(int value) => Device.Settings.SetInt("NextShownPreRateViewXP", value);

    public static Version LastShownRateAppVersion() => VersionAt("LastShownRateAppVersion");
    public static void SetLastShownRateAppVersion(Version value) =>
        Device.Settings.SetString("LastShownRateAppVersion", value.ToString());

    public static Version LastShownUpdatePopupVersion() => VersionAt("LastShownUpdatePopupVersion");
    public static void SetLastShownUpdatePopupVersion(Version value) =>
        Device.Settings.SetString("LastShownUpdatePopupVersion", value.ToString());

    public static Version GetFirstOpenVersion() => VersionAt("FirstOpenVersionKey");
    public static void SetFirstOpenVersion(Version value) =>
        Device.Settings.SetString("FirstOpenVersionKey", value.ToString());

    public static bool HasSeenNagCreateAccount() => HasSeenNagCreateAccountToday() || Flag("HasSeenNagCreateAccount");
    public static void SetHasSeenNagCreateAccount(bool value)
    {
        SetHasSeenNagCreateAccountToday(true);
        SetFlag("HasSeenNagCreateAccount", value);
    }

    public static bool HasSeenPromoteTrainer(string trainer) => Flag("HasSeenPromoteTrainerKey-" + trainer);
    public static void SetHasSeenPromoteTrainer(string trainer, bool hasSeen) =>
        SetFlag("HasSeenPromoteTrainerKey-" + trainer, hasSeen);

    public static bool GetHasShownPreRateView() => Bit("HasShownPreRateView", true);

    /// <summary>Setting it while it is set already marks the second prompt as shown too.</summary>
    public static void SetHasShownPreRateView(bool value)
    {
        if (GetHasShownPreRateView()) SetHasShownSecondPreRateView(true);
        SetBit("HasShownPreRateView", value);
    }

    /// <summary>The number of the quote for this start; the next start gets the next one.</summary>
    public static int TickQuoteNumber()
    {
        var number = Device.Settings.GetInt("QuoteNumber", 1);
        Device.Settings.SetInt("QuoteNumber", number + 1);
        return number;
    }
}
