namespace Quenta.Foundation;

/// <summary>The first run of the program, from the landing page through the tuner to the course.</summary>
public static class TutorialInfo
{
    /// <summary>True during the first run.</summary>
    public static bool isShowingTutorial { get; private set; }

    public static void StartedShowingTutorial() => isShowingTutorial = true;

    /// <summary>Starts it again, for example after a change of language.</summary>
    public static void ResetTutorial() => isShowingTutorial = false;

    /// <summary>Marks the first run's questions and explanations as seen, and today's visit to the tuner as done.</summary>
    public static void FinishedShowingTutorial()
    {
        ResetTutorial();
        VadPlayerPrefs.SetHasShownTutorial(true);
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        VadPlayerPrefs.SetHasSeenGameModePopup(true);
        VadPlayerPrefs.SetHasSeenLetsGoPopup(true);
        NotificationsManager.Instance.shouldAutoScheduleIdleNotifications = true;
    }

    /// <summary>Lets the menu ask for the instrument and whether it is on the screen, because the player has skipped that question.</summary>
    public static void LeaveInstrumentToMenu()
    {
        VadPlayerPrefs.SetHasSeenGameModePopup(false);
        GameInfo.showSelectInstrument = VadAppsConfig.QUENTA_GUITAR && VadAppsConfig.QUENTA_PIANO && !VadAppsConfig.DISABLE_QUENTA_PIANO;
    }
}
