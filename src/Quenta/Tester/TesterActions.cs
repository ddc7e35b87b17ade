/*
 * Holds what the tester's action buttons do, from clearing stored data to checking the content.
 * TesterMenu reads All and makes a button of each TesterAction. Many actions change a preference
 * or call a manager and then report through Confirm or Refuse, which show a message on the given
 * page. Others load a scene in place of a message, so that the program starts over with the
 * changed state. Changes to the exercise points report through ConfirmPoints, which also updates
 * the goal's rings.
 */
using Quenta.Backend;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>A button in the tester's menu. A button that switches something also shows its state.</summary>
public sealed record TesterAction(string Title, Action Do, Func<bool>? IsOn = null);

/// <summary>The actions in the tester's menu, one per line; <see cref="TesterViews"/> has the views.</summary>
public sealed class TesterActions(View page)
{
    /// <summary>
    /// Each read builds the array anew. Only the first entry has an IsOn, so the other buttons show
    /// their bare title.
    /// </summary>
    public TesterAction[] All =>
    [
        new("Show Debug Console", () => DebugManager.Instance.ToggleDebugConsole(!DebugManager.Instance.showsDebugConsole), () => DebugManager.Instance.showsDebugConsole),
        new("Remove Login Info", RemoveLoginInfo),
        new("Show Tutorial", ShowTutorial),
        new("Schedule Tutorial Notification", () => Schedule("The tutorial notification has been scheduled", ScheduleTutorialNotification)),
        new("Schedule Idle Notification", () => Schedule("Idle notifications have been scheduled", NotificationsManager.Instance.ScheduleIdleNotifications)),
        new("Cancel All Notifications", CancelAllNotifications),
        new("Reset Language Settings", ResetLanguageSettings),
        new("Request Review", RequestReview),
        new("Reset Daily Goal", ResetDailyGoal),
        new("Add Exercise Points", () => page.Add(new ExercisePointsInputPopup { onExercisePointsAdded = OnExercisePointsAdded }).ShowAnimated()),
        new("Almost finish daily goal", AlmostFinishDailyGoal),
        new("Take the next day", TakeTheNextDay),
        new("Check the content", CheckContent),
        new("Find songs and lessons on no course", FindCourseGaps),
        new("Play by name", () => page.Add(new PlayByNamePopup()).ShowAnimated()),
        new("Reset All Preferences", ResetAllPreferences),
    ];

    /// <summary>
    /// Loads the startup scene within the running program, so static state such as FrameTime.Clock
    /// outlives it; TakeTheNextDay depends on that.
    /// </summary>
    internal static void Restart() => VadSceneManager.Instance.LoadScene(VadScene.Startup);

    private static void RemoveLoginInfo()
    {
        // The saved login and the cache are both emptied before the restart, so that the startup
        // scene finds neither.
        VadPlayerPrefs.SaveUserLoginInfo(new VadPlayerPrefs.UserLoginInfo());
        BE.ClearCache();
        Restart();
    }

    // Don't restart here: with results, the player wouldn't count as new, and would end up in the menu.
    private static void ShowTutorial()
    {
        VadPlayerPrefs.SetHasShownTutorial(false);
        VadSceneManager.Instance.LoadScene(VadScene.Tutorial);
    }

    private static void ResetAllPreferences()
    {
        VadPlayerPrefs.DeleteAll();
        Restart();
    }

    private static void ScheduleTutorialNotification()
    {
        NotificationsManager.Instance.ScheduleTutorialNotification();
        // Set after the scheduling, so the preferences say that no tutorial notification has been
        // scheduled, although this one has.
        VadPlayerPrefs.SetHasScheduledTutorialNotification(false);
    }

    /// <summary>
    /// Takes the scheduling as a delegate, so that the permission is checked first; without it
    /// nothing is scheduled, and the tester sees the refusal alone.
    /// </summary>
    private void Schedule(string done, Action schedule)
    {
        if (!NotificationsManager.Instance.hasNotificationsPermission)
        {
            Refuse("Error", "You need Notifications permission to schedule!");
            return;
        }
        schedule();
        Confirm(done);
    }

    private void CancelAllNotifications()
    {
        NotificationsManager.Instance.CancelTutorialNotification();
        NotificationsManager.Instance.CancelIdleNotification();
        Confirm("All notifications have been canceled!");
    }

    private void ResetLanguageSettings()
    {
        LocalizationManager.Instance.ResetPreferredLocalization();
        Confirm("The language settings have been reset!");
    }

    private void RequestReview()
    {
        if (DeviceInfo.storeLink.Length > 0) RateAppManager.ShowRateViewIfPossible();
        else Refuse("Not Done", "This program stands in no store yet.");
    }

    private void ResetDailyGoal()
    {
        // Takes today's XP away by adding its negative: with 35 XP, -35 is added. At 0 XP nothing
        // changes, and the message still comes.
        VadPlayerPrefs.AddToTotalExercisePoints(-VadPlayerPrefs.GetDailyGoalProgress().XP, 0);
        ConfirmPoints("Daily goal has been reset!");
    }

    private void AlmostFinishDailyGoal()
    {
        var (xp, goal) = VadPlayerPrefs.GetDailyGoalProgress();
        // Leaves exactly one point to go: with 12 of 40, 27 are added, which makes 39. From 39 on,
        // the result is below 1 and the action is refused, as a negative number would take points
        // away.
        var missing = goal - xp - 1;
        if (missing < 1)
        {
            Refuse("Not Done", "Exercise points either close to, or above daily goal");
            return;
        }
        VadPlayerPrefs.AddToTotalExercisePoints(missing, 0);
        ConfirmPoints($"Added {missing} exercise points!");
    }

    private void OnExercisePointsAdded(int points) => ConfirmPoints($"{points} exercise {(points == 1 ? "point has" : "points have")} been added!");

    /// <summary>Only in this run of the program; the machine's own clock isn't changed.</summary>
    private void TakeTheNextDay()
    {
        // Wraps the clock in use, so the days add up: after two presses the program is two days
        // ahead.
        FrameTime.Clock = new NextDay(FrameTime.Clock);
        Restart();
    }

    private void ConfirmPoints(string text)
    {
        // Without rings on the stage, only the message appears. The page must be on a stage by
        // now.
        page.Stage!.Find<GoalRings>()?.UpdateDailyGoalProgressBar();
        Confirm(text);
    }

    private void CheckContent()
    {
        // The list lets one run of the check serve the log, the count and the first fault. The log
        // gets every fault, the message only the first.
        var faults = ContentCheck.OfAll(APIClientSingleton.Instance).ToList();
        foreach (var fault in faults) ErrorLog.Write(fault);
        if (faults.Count == 0) Confirm("Nothing is wrong with the content.");
        else Refuse("Not Done", $"{faults.Count} faults stand in the log. The first: {RichText.Escape(faults[0])}");
    }

    private void FindCourseGaps()
    {
        var client = APIClientSingleton.Instance;
        // Gaps in the songs come before leftover lessons. They are noted and not treated as
        // errors, so the action ends in Confirm even when there are rows.
        var rows = CourseGaps.Of(client.HJList(), client.ListSongs().Songs).Concat(CourseGaps.Lessons()).ToList();
        foreach (var row in rows) ErrorLog.Note(row);
        Confirm(rows.Count == 0 ? "The course has every song, and no lesson is left over." : $"{rows.Count} rows for the course's file stand in the log.");
    }

    /// <summary>
    /// The popup joins the page first, and the page, not the popup, runs the coroutine of the
    /// message.
    /// </summary>
    private void Confirm(string text) => page.StartTask(page.Add(new MessagePopup()).ShowMessage("Done", text, "Noice!"));

    private void Refuse(string title, string text) =>
        page.StartTask(page.Add(new MessagePopup()).ShowMessage(title, text, "Got it!", MessagePopup.MessageType.Negative));

    private sealed class NextDay(Clock today) : Clock
    {
        /// <summary>
        /// Passed on unchanged, so that only the date moves and whatever measures time in Seconds
        /// sees no jump.
        /// </summary>
        public override double Seconds => today.Seconds;

        public override DateTime Now => today.Now.AddDays(1);
    }
}
