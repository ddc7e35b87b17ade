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
/// The menu. It is made once, and arrives anew whenever the player comes back to it: from the game, from the tuner, or after the
/// program has started.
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

    /// <summary>In the order in which they stand.</summary>
    private readonly MenuTab[] _tabs;

    /// <summary>Made when it is first opened.</summary>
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
        // All that a tab needs is to stand here, with a name in NavigationInfo. One that starts something by itself takes the flow.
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
        _prompts = new Prompts(restart: () => LoadStartup(NavigationInfo.View.HerosJourney), letsGo: () => _course.PlayNextLetsGoLesson(), train: trainer => Flow.Training(trainer, null, new Choice()));
        canvas.Children = [_account.Pushed, _account, _prompts, _cover];
    }

    /// <summary>Whatever can be started in the menu goes this way.</summary>
    public PlayFlow Flow { get; }

    /// <summary>A real guitar, which must be in tune.</summary>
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

        Samples.ForgetUnused();
        // Who has only looked at a trainer's results finds its card as he left it.
        if (!_popup.HasTrainer || GameInfo.choice != new Choice()) _popup.Reset();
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

        // What was chosen for the last play no longer counts.
        GameInfo.Choose(new Choice());
        var goesOn = NavigationInfo.LetsGoAutoStart;
        NavigationInfo.LetsGoAutoStart = false;
        goesOn = goesOn && _course.PlayNextLetsGoLesson();
        if (!goesOn && HasStrings && !VadPlayerPrefs.HasSeenTunerToday())
        {
            VadPlayerPrefs.SetHasSeenTunerToday(true);
            ShowTuner();
            return;
        }
        GameInfo.lastShownDailyGoalProgress = VadPlayerPrefs.GetDailyGoalProgress().XP;
        StartTask(HideTransitionOverlay());
    }

    public override void WillBecomeInactive() => VadFirebase.UpdateVersionLoaded -= HearOfVersion;

    protected override void OnDestroy() => VadFirebase.UpdateVersionLoaded -= HearOfVersion;

    /// <summary>Starts the program anew on a page of the menu.</summary>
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

    /// <summary>The answer may come late. While the menu is covered it waits for the arrival.</summary>
    private void HearOfVersion()
    {
        if (!_cover.IsShowing()) _prompts.RefuseOldVersion();
    }

    /// <summary>The pages do so themselves.</summary>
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
        // A new day may have begun, and the server take its time.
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
        yield return TunerVisit.Begin(_cover, isShown => canvas.Active = isShown);
        if (NavigationInfo.LetsGo) VadFirebase.LogEvent("tuner_start_lets_go");
        // A new day may have begun meanwhile, and would begin with the tuner again.
        VadPlayerPrefs.SetHasSeenTunerToday(true);
        DidBecomeActive();
        ScreenSleepManager.Instance.SetSleepTimeoutToSystem(SecondsAwakeAfterTuner);
    }

    private IEnumerator Restart()
    {
        yield return _cover.AnimateShow(TimeToRestart);
        VadSceneManager.Instance.LoadScene(VadScene.Startup);
    }

    private IEnumerator HideTransitionOverlay()
    {
        // It stays while the next challenge starts. What can't be started leaves the player here.
        yield return Wait.Until(() => !_entrance.IsLeaving);
        if (!Enabled) yield break;
        // The opening picture goes first, which takes long enough.
        if (VadSceneManager.GetScene(VadScene.Startup) is null) yield return Wait.Seconds(TimeCovered);
        else yield return Wait.Until(() => VadSceneManager.GetScene(VadScene.Startup) is null);
        yield return _cover.AnimateHide(TimeToUncover);
        _prompts.StartTask(_prompts.Show());
    }
}
