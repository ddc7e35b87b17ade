using System.Collections;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Startup;

/// <summary>
/// The first scene; every restart also goes through it. It loads settings and progress and the catalogue, shows the opening screen
/// meanwhile, and then opens the menu.
/// </summary>
public sealed class StartupManager : Scene
{
    private const float TimeToLeave = .4f;
    private const float ShareOfReading = .8f;

    // The endings of the quotes' keys. The first quote is for new players.
    private static readonly int[] Quotes = [6, 1, 2, 3, 4, 5, 7, 8, 9];

    private volatile float _progress;

    /// <summary>The scene to open instead of the menu.</summary>
    public Func<IEnumerator>? Destination { get; init; }

    protected override void OnCreate() => StartTask(Watch(StartTask(Run())));

    private static IEnumerator Watch(FrameTask start)
    {
        yield return start;
        if (start.HasFailed) VadSceneManager.Instance.Failed?.Invoke(VadScene.Startup);
    }

    private IEnumerator Run()
    {
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        var catalogue = APIClientSingleton.Instance;
        var isColdStart = !catalogue.isReady;
        ResetNavigation(isColdStart);
        VadFirebase.Initialize();
        VadPlayerPrefs.LoadInstrument();

        var reading = Read();
        var splash = Add(new Splash(isColdStart ? Quote() : "", showsBar: isColdStart));
        var opening = splash.StartTask(splash.Show());
        while (true)
        {
            while (!reading.IsCompleted || !(opening.IsDone || splash.IsSkipped))
            {
                // The remaining steps are quick, so the bar shouldn't wait for the opening.
                splash.Progress = reading.IsCompletedSuccessfully ? 1 : _progress;
                yield return null;
            }
            if (reading.IsCompletedSuccessfully) break;
            ErrorLog.Write("The catalogue can't be read", reading.Exception!.GetBaseException());
            yield return splash.AskToRetry();
            reading = Read();
        }
        catalogue.SetData(reading.Result);
        if (isColdStart && reading.Result.hasFailedLoadCount is > 0 and var count) VadFirebase.LogEvent("failed_load_count", "count", count);

        VadPlayerPrefs.MigrateIfNeeded();
        if (isColdStart) VadPlayerPrefs.KeepInterruptedRun();
        // A player with results isn't new, even if the first start was never completed.
        if (VadPlayerPrefs.HasResults()) VadPlayerPrefs.SetHasShownTutorial(true);
        // The player may have closed the program when the menu asked for the instrument.
        if (VadPlayerPrefs.HasShownTutorial() && !VadPlayerPrefs.HasInstrument() && !VadPlayerPrefs.HasSeenGameModePopup()) TutorialInfo.LeaveInstrumentToMenu();
        NotificationsManager.Instance.shouldAutoScheduleIdleNotifications = VadPlayerPrefs.HasShownTutorial();
        RememberFirstVersion();
        yield return splash.Fill();
        yield return LoadNextScene();
    }

    // If the restart was requested in order to start the next challenge, the menu will do that.
    private static void ResetNavigation(bool isColdStart)
    {
        GameInfo.Choose(new Choice());
        NavigationInfo.LetsGoAutoStart = NavigationInfo.ForceLetsGoAutoStart;
        NavigationInfo.ForceLetsGoAutoStart = false;
        if (isColdStart) NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        GameInfo.SetXP(GameInfo.totalXP, today: 0, GameInfo.maxXP);
    }

    /// <summary>The quotes are about people playing a real guitar, so nobody else gets one.</summary>
    private static string Quote()
    {
        if (GameInfo.currentInstrument != Instrument.Guitar || GameInfo.isVirtualInstrument) return "";
        var number = VadPlayerPrefs.HasShownTutorial() ? VadPlayerPrefs.TickQuoteNumber() : 0;
        return Localized.String("MOTIVATIONAL_QUOTE_" + Quotes[number % Quotes.Length]);
    }

    // On another thread, so that the animation continues. After a restart, only the trainers have to be prepared again.
    private Task<Catalogue> Read()
    {
        var client = APIClientSingleton.Instance;
        var known = client.isReady ? client.Catalogue : null;
        return Task.Run(() =>
        {
            var catalogue = known ?? Catalogue.Read(progress => _progress = progress * ShareOfReading);
            LearnControllerData.trimTrainingAnnotationsForGuitarMode(catalogue);
            return catalogue;
        });
    }

    private static void RememberFirstVersion()
    {
        if (VadPlayerPrefs.GetFirstOpenVersion() != new Version(0, 0, 0)) return;
        var version = Version.Parse(DeviceInfo.appVersion);
        VadPlayerPrefs.SetFirstOpenVersion(version);
        VadLogger.Log("Setting first open version: " + version);
    }

    private IEnumerator LoadNextScene()
    {
        var scenes = VadSceneManager.Instance;
        if (Destination is not null) yield return Destination();
        else if (VadPlayerPrefs.HasShownTutorial() || !Scenes.Knows(nameof(VadScene.Tutorial)))
        {
            yield return scenes.LoadMenuSceneIfNeeded();
            scenes.SetMenuSceneActive();
        }
        else yield return scenes.AddSceneBelow(VadScene.Tutorial);
        if (APIClientSingleton.Instance.Catalogue is { } catalogue) _ = Task.Run(catalogue.Pack);
        // Creating a scene makes one long frame, which would cut the fade short.
        yield return null;
        yield return null;
        yield return Tween.Fade(this, 0, TimeToLeave, Ease.SmoothStep);
        // By its name, this could be the next opening screen, if the program restarts in this very frame.
        Destroy();
    }
}
