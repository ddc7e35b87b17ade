/*
 * Lists views for the tester's menu and opens them on top of it. Open and Add are the common path:
 * Add puts a popup on the page and has it destroyed once it is hidden, and Open starts its
 * animation as well. TesterPage turns a plain view into such a popup. Entries that need the
 * program itself reach it through Menu.
 */
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Views that players seldom see, or that no button in the program opens. Each has a line in <see cref="All"/>.</summary>
public sealed class TesterViews(TesterMenu page)
{
    /// <summary>
    /// The views are made inside the lambdas, so each click gets a new one and listing them costs
    /// little. Popups that have their own way to appear go through Add, followed by Show or Ask,
    /// and the others through Open.
    /// </summary>
    public TesterAction[] All =>
    [
        new("Microphone", () => Add(new VadPopup { ContentView = new MicTestController() }).Show()),
        new("New version", () => Open(new AppUpdatePopup())),
        new("Real or virtual guitar", () => Add(new NeverSeenGameModePopup(TesterActions.Restart)).Ask()),
        new("Invitation to Let's Go", () => Add(new NeverSeenLetsGoPopup(LetsGo)).Ask()),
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
        new("Notices of a run", () => Open(NoticesPopup.OfRun())),
        new("Notices that no run brings", () => Open(NoticesPopup.OfNoRun())),
        new("Goals of the last days", () => Open(new DaysPopup())),
        new("Goals of the last weeks", () => Open(new DailyGoalEncouragePopup())),
    ];

    /// <summary>The program's menu, which is below the tester's.</summary>
    private MenuController Menu
    {
        get
        {
            // Climbs from parent to parent. The tester's menu must stand somewhere below a
            // MenuController, or the climb runs out of parents and throws.
            var view = page.Parent;
            while (view is not MenuController) view = view!.Parent;
            return (MenuController)view;
        }
    }

    /// <summary>Starts the next challenge on the course.</summary>
    private void LetsGo() => Menu.Find<HerosJourneyController>()!.PlayNextLetsGoLesson();

    private void OpenCourse()
    {
        // Declared ahead because the page's row needs Leave, and Leave needs the page. It is
        // assigned long before anyone can press the row.
        TesterPage shown = null!;
        var menu = Menu;
        Open(shown = new TesterPage(Localized.String("GAME_OVER_LEVEL_UP", "Level Up"), new CourseRowsPage(menu.Flow)) { Right = [new MenuRow(menu, Leave)] });

        void Leave()
        {
            // Both layers above the program's menu have to go, the page and the tester's menu, so
            // that what the row leads to can be seen.
            shown.Hide();
            page.HideMenu();
        }
    }

    private void LogIn()
    {
        // The tester's menu lies on top and would otherwise cover the login.
        page.HideMenu();
        Menu.Find<MenuAccount>()!.OnLoginButtonPressed();
    }

    /// <summary>Opens a view that closes itself when the player is done.</summary>
    private void OpenToTheEnd(Func<Action, View> make)
    {
        // The view wants a callback that closes its page, but the page can only be made with the
        // view. The lambda reads the variable when it is called, so a view mustn't call it while
        // it is being built.
        TesterPage shown = null!;
        Open(shown = new TesterPage("", make(() => shown.HideIfNotAnimating())));
    }

    private void Open(VadPopup popup) => Add(popup).ShowAnimated();

    private T Add<T>(T popup) where T : VadPopup
    {
        // As every click makes a new popup, hidden ones would pile up on the page without this.
        popup.onHidden += popup.Destroy;
        return page.Add(popup);
    }
}
