/*
 * Offers four goals as rows with the current one marked, and saves a goal as soon as its row is
 * clicked. The private constructor builds the rows and moves the mark, while OfDay and OfWeek
 * supply the choices, the stored value, the wording and the action.
 */
using Quenta.Foundation;
using Quenta.Menu;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Asks for a goal: exercises per day, or hours per week.</summary>
internal sealed class GoalPopup : SmallPopup
{
    private const float ChoiceHeight = 64;

    private GoalPopup(string title, int[] goals, int picked, Func<int, string> nameOf, Action<GoalPopup, int> chosen)
    {
        HasCross = true;
        Title = title;
        Controls = [.. goals.Select(goal =>
        {
            // A stored goal that isn't among the choices, such as 50 between 40 and 60, leaves
            // every row unmarked.
            var choice = new SettingRow(null, nameOf(goal)) { Height = ChoiceHeight, IsPicked = goal == picked };
            choice.Clicked = () =>
            {
                // Looks through Controls at the time of the click, so each control must be a
                // SettingRow, or the cast throws.
                foreach (var other in Controls.Cast<SettingRow>()) other.IsPicked = other == choice;
                chosen(this, goal);
            };
            return choice;
        })];
    }

    public static GoalPopup OfDay() => new(
        Localized.String("DAILY_GOAL", "Daily goal"), [20, 40, 60, 80], VadPlayerPrefs.GetDailyGoal(),
        static goal => $"{goal} {Localized.String("DAILY_GOAL_EXERCISES_PER_DAY", "exercises / day")}",
        static (_, goal) =>
        {
            // Picking the current goal again is neither logged nor saved.
            if (goal == VadPlayerPrefs.GetDailyGoal()) return;
            VadFirebase.LogEvent("menu_choose_daily_goal", "daily_count", goal);
            VadPlayerPrefs.SetDailyGoal(goal);
        });

    /// <param name="changed">Called after a change, so that the menu can update its rings.</param>
    public static GoalPopup OfWeek(Action changed) => new(
        Localized.String("SELECT_WEEKLY_GOAL_TITLE", "Select weekly goal"), [1, 2, 3, 4], VadPlayerPrefs.GetWeeklyGoal(),
        static goal => Localized.StringForCount("WEEKLY_GOAL_HOURS", "{0} [hour,hours]", goal),
        (popup, goal) =>
        {
            // Saved before the callback, which may read the goal again.
            VadPlayerPrefs.SetWeeklyGoal(goal);
            changed();
            popup.HideIfNotAnimating();
        });
}
