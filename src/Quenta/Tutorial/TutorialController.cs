/*
 * Runs the first start as a chain of pages and leaves it for the menu or the Startup scene. The
 * page methods are factories: each wires a new page's clicks to the next step, and hands on
 * functions that build the earlier pages for the way back. SelectInstrument stores the instrument,
 * SkillPage keeps the level in _skill, and LetsGo checks the microphone before Leave starts
 * HandOver. HandOver covers the screen, saves the answers and then changes scenes. A login joins
 * in at the instrument page for a new account, or restarts for an existing one.
 */
using System.Collections;
using Quenta.Account;
using Quenta.Backend;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tutorial;

/// <summary>
/// The first start: it asks for the instrument and the player's skill, and ends with Go, which opens the course at the first
/// challenge. With an on-screen instrument, the program restarts before that.
/// </summary>
public sealed class TutorialController : Scene
{
    private const float TimeToCover = .4f;
    private const int GroupOfLogins = 10000;

    private readonly PlayerInstrument _instrument;
    private readonly PageTurner _pages = new();
    private readonly LanguagePopup _languages = new();
    private readonly NoMicrophonePopup _noMicrophone = new();
    private readonly LoginController _login = new();
    private readonly MessagePopup _noServer = new();
    private readonly UITransitionOverlay _cover = new();
    private TutorialSkillLevel _skill;
    /// <summary>
    /// Set once by Leave and not reset here, so later Go clicks can't start a second handover.
    /// </summary>
    private bool _isLeaving;

    /// <param name="instrument">What Start leads to; null for the guitar.</param>
    public TutorialController(PlayerInstrument? instrument = null)
    {
        _instrument = instrument ?? new PlayerInstrument();
        VadPlayerPrefs.SetCurrentInstrument(_instrument.Kind);
        _languages.Chosen = RestartWithLocalization;
        _login.onLoggedIn = OnLoggedIn;
        _login.onBackButtonPressed = _login.Hide;
        _login.onCreateAccountNotAvailable = OnCreateAccountNotAvailable;
        // Hiding the message is itself the step onward: it closes the login and turns to the
        // instrument page.
        _noServer.onHidden = GoOnWithoutAccount;
        Children = [new Night(), _pages, _login, _noServer, _languages, _noMicrophone, _cover];
        _pages.Show(Landing());
    }

    protected override void OnStart()
    {
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        TutorialInfo.StartedShowingTutorial();
        VadPlayerPrefs.JoinAbGroup();
        VadFirebase.SetUserProperty("first_version", DeviceInfo.appVersion);
    }

    /// <summary>
    /// Builds a new page at each call. PageTurner destroys a page after turning away from it, so
    /// the way back needs this function and not the old page.
    /// </summary>
    private LandingPage Landing() => new(_instrument.Kind)
    {
        Start = () => SelectInstrument(_instrument.Kind, Landing),
        Login = BackendClient.IsAvailable ? () => _login.Show(showKeyboard: true, isLogin: true) : null,
        Other = () => _pages.TurnTo(InstrumentPage(Landing)),
        Language = () =>
        {
            VadFirebase.LogEvent("tutorial_show_select_language", "view", "Landing");
            _languages.ShowAnimated();
        },
    };

    /// <summary>
    /// With null there is no way back, as after creating an account. Otherwise the same function is
    /// handed on, so that returning from the skill page rebuilds this page with its own way back.
    /// </summary>
    private SelectInstrumentPage InstrumentPage(Func<TutorialPage>? before) => new()
    {
        Before = before, Selected = instrument => SelectInstrument(instrument, () => InstrumentPage(before)),
    };

    /// <summary>
    /// The next page needs a way back to this one. The real-instrument page gets the function for
    /// the page before this one and rebuilds the skill page from it; the on-screen page gets a
    /// function that builds the skill page directly.
    /// </summary>
    private TutorialSkillController SkillPage(Func<TutorialPage>? before) => new()
    {
        Before = before,
        onFinishedSelection = level =>
        {
            _skill = level;
            VadFirebase.LogEvent("tutorial_show_lets_go");
            _pages.TurnTo(_instrument.IsOnScreen ? ScreenPage(() => SkillPage(before)) : GoPage(before));
        },
    };

    /// <summary>
    /// Takes the page before the skill page, not the skill page itself. From the on-screen page,
    /// back leads here, then to the skill page, then to beforeSkill.
    /// </summary>
    private LetsGoPage GoPage(Func<TutorialPage>? beforeSkill) => new(GameInfo.currentInstrument)
    {
        Before = () => SkillPage(beforeSkill),
        Go = () => LetsGo(isVirtual: false),
        WithoutInstrument = () =>
        {
            VadFirebase.LogEvent(GameInfo.currentInstrument == Instrument.Piano ? "i_dont_have_a_piano" : "i_dont_have_a_guitar");
            _pages.TurnTo(ScreenPage(() => GoPage(beforeSkill)));
        },
    };

    private VirtualPage ScreenPage(Func<TutorialPage> before) => new(GameInfo.currentInstrument) { Before = before, Go = () => LetsGo(isVirtual: true) };

    /// <summary>A player with a new account continues here; all others know the program already.</summary>
    private void OnLoggedIn()
    {
        // The statistics know these events by this spelling.
        VadFirebase.LogEvent("tutorila_login_completed");
        // True for one of the ten equally likely numbers, so for about a tenth of the logins.
        VadPlayerPrefs.SetHasForcedMeasureDetectionDelay(Device.Random.Next(10) == 0);
        VadPlayerPrefs.SetUserAbGroupRandomNumber(GroupOfLogins);
        if (_login.createdAccount)
        {
            VadFirebase.LogEvent("tutorila_create_account");
            _login.Hide();
            _pages.TurnTo(InstrumentPage(before: null));
            return;
        }
        VadFirebase.LogEvent("tutorila_login");
        StartTask(RestartWithAccount());
    }

    private void OnCreateAccountNotAvailable()
    {
        VadFirebase.LogEvent("tutorila_create_account_not_available");
        // The headline is only the first line of the network text, in English "Unable to connect
        // to the server.".
        _noServer.StartTask(_noServer.ShowMessage(
            Localized.String("NETWORK_ERROR", "Unable to connect to the server.\nCheck your network connection.").Split('\n')[0],
            Localized.String("ACCOUNT_LATER", "Start without an account. You can create one later in the settings."),
            messageType: MessagePopup.MessageType.Negative));
    }

    private void GoOnWithoutAccount()
    {
        _login.Hide();
        _pages.TurnTo(InstrumentPage(Landing));
    }

    /// <summary>
    /// The screen is covered first, so the change of scene happens out of sight, and the answers
    /// are saved before Startup loads.
    /// </summary>
    private IEnumerator RestartWithAccount()
    {
        yield return _cover.AnimateShow(TimeToCover);
        Remember();
        TutorialInfo.LeaveInstrumentToMenu();
        VadSceneManager.Instance.LoadScene(VadScene.Startup);
    }

    private void SelectInstrument(Instrument instrument, Func<TutorialPage> before)
    {
        // TurnTo would ignore the click during a turn as well, but the instrument would already be
        // stored and the event logged.
        if (_pages.IsTurning) return;
        VadPlayerPrefs.SetCurrentInstrument(instrument);
        VadFirebase.LogEvent("tutorial_selected_instrument", "instrument", instrument.ToString());
        _pages.TurnTo(SkillPage(before));
    }

    /// <summary>
    /// Without a usable microphone, the popup decides. Trying again comes back here and checks
    /// anew, so the popup returns until listening works; playing on the screen skips the check, and
    /// looking around leaves without it.
    /// </summary>
    private void LetsGo(bool isVirtual)
    {
        if (_isLeaving || _pages.IsTurning) return;
        if (isVirtual || CanListen) Leave(isVirtual);
        else _noMicrophone.Ask(playOnScreen: () => LetsGo(isVirtual: true), tryAgain: () => LetsGo(isVirtual: false), lookAround: () => Leave(isVirtual: false));
    }

    private void Leave(bool isVirtual)
    {
        _isLeaving = true;
        VadFirebase.LogEvent("tutorial_lets_go", "is_virtual", isVirtual.ToString());
        StartTask(HandOver(isVirtual));
    }

    /// <summary>
    /// Needs both a device and the permission. It is worked out at each use, so a microphone
    /// plugged in while the popup is open counts at the next try.
    /// </summary>
    private static bool CanListen => Device.Microphone.Devices.Count > 0 && PermissionsHandler.HasPermission(VadPermission.Type.Microphone);

    /// <summary>
    /// The order matters: cover, save, set the course level while the instrument counts as real,
    /// and only then mark it as on-screen and restart. The real path goes to the menu without a
    /// restart.
    /// </summary>
    private IEnumerator HandOver(bool isVirtual)
    {
        // A restart shows its own picture.
        if (!isVirtual) UITransitionOverlay.ShowDefaultArt();
        yield return _cover.AnimateShow(TimeToCover);
        Remember();
        var isPiano = GameInfo.currentInstrument == Instrument.Piano;
        VadFirebase.LogEvent($"tutorial_selected_{(isVirtual ? "virtual" : "real")}_{(isPiano ? "piano" : "guitar")}");
        // A player who begins on the screen may get a real instrument later. Its course then starts at the chosen level, too.
        VadPlayerPrefs.SetIsVirtualInstrument(false);
        GoToLevelOfPlayer();

        var scenes = VadSceneManager.Instance;
        if (isVirtual)
        {
            VadPlayerPrefs.SetIsVirtualInstrument(true);
            // Courses and trainers for an on-screen instrument are prepared at the program's start.
            NavigationInfo.ForceLetsGoAutoStart = true;
            scenes.LoadScene(VadScene.Startup);
            yield break;
        }
        // Without a microphone, the player can only look around.
        NavigationInfo.LetsGoAutoStart = CanListen;
        // The menu is loaded and made active before the tutorial is unloaded, so there is a scene
        // to take over.
        yield return scenes.LoadMenuSceneIfNeeded();
        scenes.SetMenuSceneActive();
        yield return scenes.UnloadSceneAsync(VadScene.Tutorial);
    }

    private void GoToLevelOfPlayer()
    {
        // The trainers use this to find the player's level.
        VadPlayerPrefs.SetUserAssessmentLevel((int)_skill);
        // The two lower levels match neither line, so the course isn't moved for them.
        if (_skill == TutorialSkillLevel.Intermediate) CourseStart.GoToLevel(CourseStart.LevelOfSongs, isSong: true);
        if (_skill == TutorialSkillLevel.Pro) CourseStart.GoToLevel(CourseStart.LevelOfBands, isSong: true);
    }

    /// <summary>Saves the answers, so that they aren't asked for again.</summary>
    private void Remember()
    {
        // Uses the level from the skill page. If that page was never answered, as on a login to an
        // existing account, this is the default 0, NeverPlayed.
        VadPlayerPrefs.SetUserSkillLevel((int)_skill);
        NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        TutorialInfo.FinishedShowingTutorial();
    }

    /// <summary>
    /// Pages and popups look up their texts when they are built, so those already made would keep
    /// the old language. That is why the choice ends in a load of Startup.
    /// </summary>
    private void RestartWithLocalization(PreferredLocalization language)
    {
        VadFirebase.LogEvent("tutorial_slides_select_language", "language", language.ToString());
        LocalizationManager.Instance.SetPreferredLocalization(language);
        TutorialInfo.ResetTutorial();
        VadSceneManager.Instance.LoadScene(VadScene.Startup);
    }
}
