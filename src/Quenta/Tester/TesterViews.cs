using System.Collections;
using Quenta.Audio;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Views that are seldom seen, or that no button of the program leads to. Each is a line in <see cref="All"/>.</summary>
public sealed class TesterViews(TesterMenu page)
{
    public TesterAction[] All =>
    [
        new("Microphone", () => ShowPage(new MicTestController())),
        new("New version", () => Open(new AppUpdatePopup())),
        new("Real or virtual guitar", () => page.Add(new NeverSeenGameModePopup(TesterActions.Restart)).Ask()),
        new("Invitation to Let's Go", () => page.Add(new NeverSeenLetsGoPopup(LetsGo)).Ask()),
        new("All instruments", () => Open(new ChangeGameModePopup(TesterActions.Restart))),
        new("Melody or rhythm", () => Open(new MelodyOrRhythmPopup(LetsGo))),
        new("Daily goal", () => Open(GoalPopup.OfDay())),
        new("Weekly goal", () => Open(GoalPopup.OfWeek(Menu.Find<GoalRings>()!.UpdateDailyGoalProgressBar))),
        new("Stars for the program", () => Open(new PreRateAppPopup())),
        new("Invitation to have an account", () => Open(new NagCreateAccount(LogIn))),
        new("Introduction", () => OpenToTheEnd(static end => new TutorialSlidesController(end))),
        new("Which music do you like?", () => OpenToTheEnd(static end => new TutorialGenresController(end))),
        new("Modes of Let's Go", () => Open(new TesterPage("Let's Go", new LetsGoModesPage()))),
        new("Course in rows", OpenCourse),
        new("Songs with chords", () => Open(new TesterPage(Localized.String("GAME_OVER_CHORDS", "Chords"), new ChordsPage(Menu)))),
        new("Necks of the lessons", () => Open(new TesterPage("", new NecksPage()))),
        new("Notices of a run", () => page.StartTask(ShowNotices())),
        new("Notices that no run brings", () => page.StartTask(ShowSeldomNotices())),
        new("Goals of the last days", () => Open(new DaysPopup())),
        new("Goals of the last weeks", () => Open(new DailyGoalEncouragePopup())),
    ];

    /// <summary>The tester's menu lies over it.</summary>
    private MenuController Menu
    {
        get
        {
            var view = page.Parent;
            while (view is not MenuController) view = view!.Parent;
            return (MenuController)view;
        }
    }

    /// <summary>What comes next on the course.</summary>
    private void LetsGo() => Menu.Find<HerosJourneyController>()!.PlayNextLetsGoLesson();

    private void OpenCourse()
    {
        TesterPage shown = null!;
        var menu = Menu;
        Open(shown = new TesterPage(Localized.String("GAME_OVER_LEVEL_UP", "Level Up"), new CourseRowsPage(menu.Flow)) { Right = [new MenuRow(menu, Leave)] });

        void Leave()
        {
            shown.Hide();
            page.HideMenu();
        }
    }

    private void LogIn()
    {
        page.HideMenu();
        Menu.Find<MenuAccount>()!.OnLoginButtonPressed();
    }

    /// <summary>The view closes itself when the player is through with it.</summary>
    private void OpenToTheEnd(Func<Action, View> make)
    {
        TesterPage shown = null!;
        Open(shown = new TesterPage("", make(() => shown.HideIfNotAnimating())));
    }

    private void Open(VadPopup popup)
    {
        popup.onHidden += popup.Destroy;
        page.Add(popup).ShowAnimated();
    }

    /// <summary>Escape closes it.</summary>
    private void ShowPage(View shown)
    {
        var popup = page.Add(new VadPopup { ContentView = shown });
        popup.onHidden = popup.Destroy;
        popup.Show();
    }

    /// <summary>With the player's own figures. The bar with the day's goal comes with what concerns it.</summary>
    private IEnumerator ShowNotices()
    {
        var player = VadPlayerPrefs.GetMergedUserDataSummary();
        var progress = new GoalProgress(player.xpToday, player.xpToday, VadPlayerPrefs.GetWeeklyGoalProgressWeeksAgo(0), player.currentDailyGoalStreak, VadPlayerPrefs.dailyGoalXP);
        var mode = new SpecialModeTransition();
        var goal = new DailyGoalCompleteTransition();
        var gained = new ExperienceGainedTransition();
        var record = new XPRecordTransition();
        var bar = new DailyGoalProgressTransitionBar();
        var level = new UserLevelStar();
        return PassBy(
            [bar, level],
            (mode, mode.ShowHearingTransition), (mode, mode.ShowMemoryTransition), (mode, mode.ShowTheoryTransition),
            (goal, () => WithBar(goal.ShowDailyGoal(player.currentDailyGoalStreak))), (goal, () => goal.ShowWeeklyGoal(player.currentWeeklyGoalStreak)),
            (gained, () => WithBar(gained.ShowWithExperience(player.xpToday))), (record, () => record.Show(player.maxXPInOneDay)),
            (record, () => level.Animate(VadPlayerPrefs.GetUserStarLevel(false))));

        IEnumerator WithBar(IEnumerator notice)
        {
            yield return notice;
            yield return bar.Show(progress);
            yield return Wait.Seconds(1);
            yield return bar.Hide();
        }
    }

    /// <summary>With the first song of the list.</summary>
    private IEnumerator ShowSeldomNotices()
    {
        var mode = new SpecialModeTransition();
        var seldom = new SeldomNotice();
        var song = SongsListInfo.songs.SelectMany(section => section.Annotations).First().Inline.DisplayName;
        return PassBy([], [
            (mode, mode.ShowMelodyTransition), (mode, mode.ShowRhythmTransition), (seldom, () => seldom.ShowSpeed(80, 85)), (seldom, () => seldom.ShowSpeed(100, 90)),
            .. SeldomNotice.Achievements.Select<GameMode, (PassingNotice, Func<IEnumerator>)>(won => (seldom, () => seldom.ShowAchievement(song, won))),
        ]);
    }

    /// <summary>One after the other, each for a moment.</summary>
    /// <param name="others">Views that come with some of them.</param>
    private IEnumerator PassBy(View[] others, params (PassingNotice Notice, Func<IEnumerator> Show)[] notices)
    {
        var night = page.Add(new View { Anchor = Anchor.Fill, TakesPointer = true, Background = Surface.Scrim, Children = [.. notices.Select(notice => notice.Notice).Distinct(), .. others] });
        foreach (var (notice, show) in notices)
        {
            yield return show();
            yield return Wait.Seconds(1);
            yield return notice.AnimateHide();
        }
        night.Destroy();
    }
}
