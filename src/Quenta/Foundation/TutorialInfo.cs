namespace Quenta.Foundation;

/// <summary>The first run of the program, which leads from the landing page through the tuner to the course.</summary>
public static class TutorialInfo
{
    /// <summary>True while the first run goes on.</summary>
    public static bool isShowingTutorial { get; private set; }

    /// <summary>It was shown once, now or earlier.</summary>
    public static bool hasShownTutorial => VadPlayerPrefs.HasShownTutorial();

    public static void StartedShowingTutorial() => isShowingTutorial = true;

    /// <summary>It begins anew, as after a change of the language.</summary>
    public static void ResetTutorial() => isShowingTutorial = false;

    /// <summary>What it asks and explains doesn't come again, and today there is no way round by the tuner.</summary>
    public static void FinishedShowingTutorial()
    {
        ResetTutorial();
        VadPlayerPrefs.SetHasShownTutorial(true);
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        VadPlayerPrefs.SetHasSeenGameModePopup(true);
        VadPlayerPrefs.SetHasSeenLetsGoPopup(true);
        NotificationsManager.Instance.shouldAutoScheduleIdleNotifications = true;
    }

    /// <summary>A player who has gone past that question is asked in the menu what he plays, and whether on the screen.</summary>
    public static void LeaveInstrumentToMenu()
    {
        VadPlayerPrefs.SetHasSeenGameModePopup(false);
        GameInfo.showSelectInstrument = VadAppsConfig.QUENTA_GUITAR && VadAppsConfig.QUENTA_PIANO && !VadAppsConfig.DISABLE_QUENTA_PIANO;
    }
}
