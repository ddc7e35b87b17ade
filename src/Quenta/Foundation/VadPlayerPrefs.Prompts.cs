/*
 * Remembers what the player has already been shown, under one setting key for each page or popup.
 * Keys built with Today hold for a day, those with a trainer's name for that trainer, and the
 * others until they are changed or the settings are deleted. Two versions are stored as text, and
 * a counter moves on each time it is read.
 */
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Which introductory pages and popups the player has seen.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>
    /// While this is false, LogIn deletes the stored instrument before bringing back a returning
    /// player's settings, since those fill only keys that are absent.
    /// </summary>
    public static bool HasShownTutorial() => Flag("HasShownTutorial");
    public static void SetHasShownTutorial(bool value) => SetFlag("HasShownTutorial", value);

    public static bool HasSeenGameModePopup() => Flag("HasSeenGameModePopup");
    public static void SetHasSeenGameModePopup(bool value) => SetFlag("HasSeenGameModePopup", value);

    public static bool HasSeenLetsGoPopup() => Flag("HasSeenLetsGoPopup");
    public static void SetHasSeenLetsGoPopup(bool value) => SetFlag("HasSeenLetsGoPopup", value);

    public static bool HasScheduledTutorialNotification() => Flag("HasScheduledTutorialNotification");
    public static void SetHasScheduledTutorialNotification(bool value) =>
        SetFlag("HasScheduledTutorialNotification", value);

    public static bool HasSeenTunerToday() => Flag(Today("HasSeenTunerToday2-"));
    public static void SetHasSeenTunerToday(bool value) => SetFlag(Today("HasSeenTunerToday2-"), value);

    public static bool HasSeenPromoteTrainerToday() => Flag(Today("HasSeenPromoteTrainerTodayKey-"));
    public static void SetHasSeenPromoteTrainerToday(bool value) => SetFlag(Today("HasSeenPromoteTrainerTodayKey-"), value);

    /// <summary>The player has been offered this trainer, or has tried it.</summary>
    public static bool HasSeenPromoteTrainer(string trainer) => Flag("HasSeenPromoteTrainerKey-" + trainer);
    public static void SetHasSeenPromoteTrainer(string trainer, bool hasSeen) => SetFlag("HasSeenPromoteTrainerKey-" + trainer, hasSeen);

    public static Version LastShownUpdatePopupVersion() => VersionAt("LastShownUpdatePopupVersion");
    public static void SetLastShownUpdatePopupVersion(Version value) =>
        Device.Settings.SetString("LastShownUpdatePopupVersion", value.ToString());

    /// <summary>
    /// MakeRoom leaves this key out of the choices it sets aside for a player, as it does with the
    /// last popup version.
    /// </summary>
    public static Version GetFirstOpenVersion() => VersionAt("FirstOpenVersionKey");
    public static void SetFirstOpenVersion(Version value) =>
        Device.Settings.SetString("FirstOpenVersionKey", value.ToString());

    /// <summary>The number of the quote for this start; every start shows the next one.</summary>
    public static int TickQuoteNumber()
    {
        // Reading also advances the number, so call this once per start: the first call returns 1
        // and stores 2, the next returns 2. Nothing here limits it to the number of quotes.
        var number = Device.Settings.GetInt("QuoteNumber", 1);
        Device.Settings.SetInt("QuoteNumber", number + 1);
        return number;
    }
}
