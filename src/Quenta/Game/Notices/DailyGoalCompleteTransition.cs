/*
 * Shows one card for a completed daily or weekly goal, in two steps. Both public methods only
 * choose the words; the shared coroutine shows the completed goal, waits, and then brings in the
 * streak with its own sound.
 */
using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The player has reached the goal of the day or the week. From the second time in a row, also celebrates the streak.</summary>
public sealed class DailyGoalCompleteTransition : PassingNotice
{
    private readonly AudioSource _source;
    private readonly AudioClip? _sound = Sounds.Read("sounds/effects/streak.ogg");

    public DailyGoalCompleteTransition() => _source = Own(new AudioSource());

    /// <summary>Waits before the streak appears.</summary>
    public Func<double, Wait> Reading { private get; set; } = Wait.Seconds;

    public IEnumerator ShowDailyGoal(int streak) => Show(
        streak,
        Localized.String("DAILY_GOAL_COMPLETE_DESCRIPTION", "Daily goal completed!"),
        Localized.StringForCount("DAILY_GOAL_COMPLETE_STREAK", "You're on a {0} day streak!", streak));

    public IEnumerator ShowWeeklyGoal(int streak) => Show(
        streak,
        Localized.String("WEEKLY_GOAL_COMPLETE_DESCRIPTION", "Weekly goal completed!"),
        Localized.StringForCount("WEEKLY_GOAL_COMPLETE_STREAK", "You're on a {0} week streak!", streak));

    private IEnumerator Show(int streak, string completed, string onStreak)
    {
        var number = Number(streak, down: 27);
        var flame = Picture(Icon.Flame, Look.Streak, number);
        var card = new Notice(Look.Streak, flame, completed, onStreak);
        // The number and the second line are hidden before the card appears. With a streak of 1
        // they stay hidden.
        number.Scale = card.SecondLine.Scale = Vector2.Zero;
        yield return ShowWon(card, flame);
        // The owner can replace this wait, as EndOfRun does to let the player cut it short.
        yield return Reading(2);
        if (streak < 2) yield break;

        _source.PlayOneShot(_sound);
        // Just the bounce of the line is waited for, so the number moves along with it.
        number.Bounce(1.2f);
        yield return card.SecondLine.Bounce(1.2f);
        yield return Wait.Seconds(.5);
    }
}
