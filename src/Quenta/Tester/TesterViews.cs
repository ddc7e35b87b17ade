using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Views that are seldom seen, or that no button of the program leads to. Each is a line in <see cref="All"/>.</summary>
public sealed class TesterViews(View page)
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
        new("Invitation to have an account", () => Open(new NagCreateAccount(() => Menu.Find<MenuAccount>()!.OnLoginButtonPressed()))),
        new("Notices of a run", () => page.StartTask(ShowNotices())),
    ];

    private View Menu => page.Parent!;

    /// <summary>What comes next on the course.</summary>
    private void LetsGo() => Menu.Find<HerosJourneyController>()!.PlayNextLetsGoLesson();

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

    /// <summary>One after the other, with the player's own figures.</summary>
    private IEnumerator ShowNotices()
    {
        var player = VadPlayerPrefs.GetMergedUserDataSummary();
        var mode = new SpecialModeTransition();
        var goal = new DailyGoalCompleteTransition();
        var gained = new ExperienceGainedTransition();
        var record = new XPRecordTransition();
        var night = page.Add(new View { Anchor = Anchor.Fill, TakesPointer = true, Background = Surface.Scrim, Children = [mode, goal, gained, record] });
        foreach (var (notice, show) in new (PassingNotice, Func<IEnumerator>)[]
        {
            (mode, mode.ShowHearingTransition), (mode, mode.ShowMemoryTransition), (mode, mode.ShowTheoryTransition),
            (goal, () => goal.ShowDailyGoal(player.currentDailyGoalStreak)), (goal, () => goal.ShowWeeklyGoal(player.currentWeeklyGoalStreak)),
            (gained, () => gained.ShowWithExperience(player.xpToday)), (record, () => record.Show(player.maxXPInOneDay)),
        })
        {
            yield return show();
            yield return Wait.Seconds(1);
            yield return notice.AnimateHide();
        }
        night.Destroy();
    }
}
