using System.Collections;
using Quenta.Audio;
using Quenta.Backend;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Friends;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>
/// The menu. It is created once and reused whenever the player returns: from the game, from the tuner, or after the program has
/// started.
/// </summary>
public sealed class MenuController : SceneController, IShowsPlayerData
{
    private const float TimeCovered = .1f;
    private const float TimeToUncover = .4f;
    private const float TimeToRestart = .25f;
    private const int SecondsAwake = 30;
    private const int SecondsAwakeAfterTuner = 5;

    private readonly UITransitionOverlay _cover = new();
    private readonly GameEntrance _entrance;
    private readonly SelectedContentViewPopup _popup;
    private readonly DrillsController _drills;
    private readonly HerosJourneyController _course;
    private readonly GoalRings _goals = new();
    private readonly IconButton _tunerButton = new(Icon.TuningFork) { Name = "Tuner" };
    private readonly IconButton _freePlayButton = new(Icon.Guitar) { Name = "Free play" };
    private readonly SettingsController _settings;
    private readonly MenuAccount _account;
    private readonly NewsDot _accountWarning = new() { Active = false };
    private readonly TabBar _bar;
    private readonly Prompts _prompts;

    /// <summary>In the order of the bar.</summary>
    private readonly MenuTab[] _tabs;

    /// <summary>Created when it is first opened.</summary>
    private ChallengeController? _activity;
    private bool _hasConfiguredContent;
    private FrameTask? _tuning;
    private DateTime _arrived = FrameTime.WallClock;

    public MenuController()
    {
        var light = new Spotlight();
        var preview = new ContentPreview();
        _entrance = new GameEntrance(this, _cover, preview) { PlayOnScreen = PlayOnScreen };
        _drills = new DrillsController(light);
        Flow = new PlayFlow(_entrance, _drills);
        _popup = new SelectedContentViewPopup(Flow, preview, light);
        _drills.Shown = isShown => _popup.IsAside = isShown;
        _tunerButton.Clicked = ShowTuner;
        _freePlayButton.Clicked = _entrance.EnterFreely;
        _course = new HerosJourneyController(Flow, _popup);
        // To add a tab, add it here and name it in NavigationInfo. If it can start something, pass it the flow.
        _tabs =
        [
            .. GameInfo.currentInstrument == Instrument.Guitar
                ? [MenuTab.Of(NavigationInfo.View.Menu, "menu_show_home", new HomeController(_popup))]
                : Array.Empty<MenuTab>(),
            MenuTab.Of(NavigationInfo.View.SongsList, "menu_show_songs", new SongsController(_popup, preview)),
            MenuTab.Of(NavigationInfo.View.HerosJourney, "menu_show_level_up", _course),
        ];
        _account = new MenuAccount(this);
        _settings = new SettingsController(_account) { Restart = () => LoadStartup(NavigationInfo.View.HerosJourney), Reread = ComeBackToSettings };
        var settingsButton = new IconButton(Icon.GearSix) { Name = "Settings", Clicked = ShowSettingsController, Corner = _accountWarning };
        var activityButton = new Button { Name = "Activity", FocusRadius = Look.RadiusCard, Children = [_goals], Clicked = ShowActivity };
        _bar = new TabBar([.. _tabs.Select(tab => tab.Name)])
        {
            Left = activityButton, Right = new Row { Gap = Look.SpaceNear, Children = [_tunerButton, _freePlayButton, settingsButton] }, Pressed = PressTab,
        };
        var pages = new View { Name = "Pages", Anchor = Anchor.Fill, Margin = new Edges(0, Look.SizeBar, 0, 0), Overflow = 0, Children = [.. _tabs.Select(tab => tab.Page)] };
        _account.Pushed = new View
        {
            Name = "Menu", Anchor = Anchor.Fill, Overflow = 0, Children = [new Night(), pages, _bar, .. _tabs.SelectMany(tab => tab.Popups), light, _popup, _drills, preview, _entrance, _settings],
        };
        _prompts = new Prompts(restart: () => LoadStartup(NavigationInfo.View.HerosJourney), letsGo: StartOnCourse, train: trainer => Flow.Training(trainer, null, new Choice()));
        canvas.Children = [_account.Pushed, _account, _prompts, _cover];
    }

    /// <summary>Starts everything that can be started in the menu.</summary>
    public PlayFlow Flow { get; }

    /// <summary>The player uses a real guitar, which must be tuned.</summary>
    private static bool HasStrings => GameInfo.currentInstrument == Instrument.Guitar && !GameInfo.isVirtualGuitarMode;

    public override void DidBecomeActive()
    {
        _cover.Show();
        _arrived = FrameTime.WallClock;
        VadGameTime.ToggleGameTimePause(false);
        // A new day may have begun.
        VadPlayerPrefs.UpdateXP();
        VadPlayerPrefs.JoinAbGroup();
        VadFirebase.UpdateVersionLoaded -= HearOfVersion;
        VadFirebase.UpdateVersionLoaded += HearOfVersion;
        VadFirebase.FetchAsync(false);
        StartTask(new PostUserEvents().postUserEvents());
        _account.SetLoggedInStatus();
        if (!_hasConfiguredContent) APIClientSingleton.Instance.configureContent();
        _hasConfiguredContent = true;

        // Each day begins with the tuner. Everything else, even the celebration of a completed step, comes after it.
        if (!NavigationInfo.LetsGoAutoStart && HasStrings && !VadPlayerPrefs.HasSeenTunerToday())
        {
            VadPlayerPrefs.SetHasSeenTunerToday(true);
            ShowTuner();
            return;
        }

        Samples.ForgetUnused();
        // A player who has only looked at a trainer's results finds its card still open.
        if (!_popup.HasTrainer || GameInfo.choice != new Choice() || NavigationInfo.LetsGoAutoStart) _popup.Reset();
        _drills.Hide();
        _tunerButton.Active = HasStrings;
        _freePlayButton.Active = GameInfo.isVirtualGuitarMode;
        SongsListInfo.Refresh();
        _goals.UpdateDailyGoalProgressBar();
        RefreshBadge();
        if (NavigationInfo.LetsGoAutoStart) NavigationInfo.displayView = NavigationInfo.View.HerosJourney;
        Open(TabOf(NavigationInfo.displayView) ?? TabOf(NavigationInfo.View.HerosJourney) ?? TabOf(NavigationInfo.View.SongsList)!);
        if (NavigationInfo.ReturnsToSettings) ShowSettingsController();
        NavigationInfo.ReturnsToSettings = false;
        ScreenSleepManager.Instance.SetSleepTimeoutToSystem(SecondsAwake);

        // Forget the choices of the last game.
        var isOnCourse = NavigationInfo.LetsGo;
        GameInfo.Choose(new Choice());
        if (NavigationInfo.LetsGoAutoStart)
        {
            NavigationInfo.LetsGoAutoStart = false;
            _course.PlayNextLetsGoLesson();
        }
        GameInfo.lastShownDailyGoalProgress = VadPlayerPrefs.GetDailyGoalProgress().XP;
        StartTask(HideTransitionOverlay(isOnCourse));
    }

    public override void WillBecomeInactive() => VadFirebase.UpdateVersionLoaded -= HearOfVersion;

    protected override void OnDestroy() => VadFirebase.UpdateVersionLoaded -= HearOfVersion;

    /// <summary>Restarts the program, and opens a page of the menu.</summary>
    public void LoadStartup(NavigationInfo.View view)
    {
        NavigationInfo.displayView = view;
        StartTask(Restart());
    }

    private void PlayOnScreen()
    {
        VadPlayerPrefs.SetIsVirtualInstrument(true);
        LoadStartup(NavigationInfo.displayView);
    }

    private void ComeBackToSettings()
    {
        NavigationInfo.ReturnsToSettings = true;
        LoadStartup(NavigationInfo.displayView);
    }

    /// <summary>Opens the course first, because that is where the player returns to.</summary>
    private void StartOnCourse()
    {
        Open(TabOf(NavigationInfo.View.HerosJourney)!);
        _course.PlayNextLetsGoLesson();
    }

    /// <summary>The answer may come late. While the menu is still covered, <see cref="Prompts.Show"/> checks the version instead.</summary>
    private void HearOfVersion()
    {
        if (!_cover.IsShowing()) _prompts.RefuseOldVersion();
    }

    /// <summary>The pages update themselves.</summary>
    void IShowsPlayerData.Refresh()
    {
        _accountWarning.Active = MenuAccount.NeedsLook;
        RefreshBadge();
    }

    public void ShowActivity()
    {
        _popup.CloseButtonPressed();
        VadPlayerPrefs.SetHasNewActivity(false);
        VadFirebase.LogEvent("menu_show_user");
        _activity ??= _account.Pushed!.Add(new ChallengeController { LoginWanted = _account.OnLoginButtonPressed, Closed = RefreshBadge });
        _activity.Show();
    }

    private void RefreshBadge() => _goals.News.Active =
        VadPlayerPrefs.HasNewActivity() || (BackendClient.IsAvailable && GameInfo.isLoggedIn && BE.HasUnseenContent());

    public void ShowTuner()
    {
        if (_tuning is { IsDone: false }) return;
        VadFirebase.LogEvent("menu_show_tuner");
        _tuning = StartTask(Tune());
    }

    public void ShowSettingsController()
    {
        _popup.CloseButtonPressed();
        _settings.ShowAnimated();
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused || VadSceneManager.Instance.RestartAfterHours(_arrived)) return;
        // A new day may have begun. Don't wait for the server to show it.
        PlayerData.Changed();
        _account.SetLoggedInStatus();
    }

    protected override void OnPause(bool paused) => VadGameTime.ToggleGameTimePause(paused);

    private MenuTab? TabOf(NavigationInfo.View place) => Array.Find(_tabs, tab => tab.Place == place);

    private void PressTab(int index)
    {
        var tab = _tabs[index];
        _popup.CloseButtonPressed();
        if (tab.Place == NavigationInfo.displayView)
        {
            tab.ScrollToTop();
            return;
        }
        VadFirebase.LogEvent(tab.Event);
        Open(tab);
    }

    private void Open(MenuTab open)
    {
        NavigationInfo.displayView = open.Place;
        _bar.Open = Array.IndexOf(_tabs, open);
        foreach (var tab in _tabs) tab.Page.Active = tab == open;
        open.Show();
    }

    private IEnumerator Tune()
    {
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        yield return TunerVisit.Begin(_cover, isShown => canvas.Active = isShown, StartCourse);
        if (NavigationInfo.LetsGoAutoStart) VadFirebase.LogEvent("tuner_start_lets_go");
        DidBecomeActive();
        ScreenSleepManager.Instance.SetSleepTimeoutToSystem(SecondsAwakeAfterTuner);
    }

    /// <summary>Starts the next challenge as soon as the menu opens again.</summary>
    private static void StartCourse()
    {
        NavigationInfo.LetsGoAutoStart = true;
        UITransitionOverlay.ShowDefaultArt();
    }

    private IEnumerator Restart()
    {
        yield return _cover.AnimateShow(TimeToRestart);
        VadSceneManager.Instance.LoadScene(VadScene.Startup);
    }

    /// <param name="isOnCourse">The player continues with the course, so questions and news wait until the next time.</param>
    private IEnumerator HideTransitionOverlay(bool isOnCourse)
    {
        // Stay covered while the next challenge starts. If it can't start, the player stays here.
        yield return Wait.Until(() => !_entrance.IsLeaving);
        if (!Enabled) yield break;
        // If the splash screen is still there, wait until it is gone.
        if (VadSceneManager.GetScene(VadScene.Startup) is null) yield return Wait.Seconds(TimeCovered);
        else yield return Wait.Until(() => VadSceneManager.GetScene(VadScene.Startup) is null);
        yield return _cover.AnimateHide(TimeToUncover);
        if (isOnCourse) _prompts.RefuseOldVersion();
        else _prompts.StartTask(_prompts.Show());
    }
}
