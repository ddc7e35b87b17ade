/*
 * Reads the daily goal's progress, the current streak and a history of seven days once, in the
 * constructor, and lays them out in one column; an open popup doesn't follow later changes. Day
 * turns one entry of the history into a cell of the bottom row. Its ring gets a fraction, so 30 XP
 * with a goal of 40 stands at .75, and the cast to float keeps that from being cut to a whole
 * number. ShowAnimated adds the star's own entrance to that of the base class.
 */
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Shows today's XP on a star and as progress toward the goal, and the days on which the goal was reached.</summary>
internal sealed class DaysPopup : VadPopup
{
    /// <summary>
    /// Serves both as the length asked of XPHistory and as the count of indices, 0 to 6, that go to
    /// Day, so the row can't ask for a day outside the history.
    /// </summary>
    private const int Days = 7;
    private const float Bounce = 1.2f;

    private readonly ShiningIcon _star = new(Icon.Star, Look.Gold);

    public DaysPopup()
    {
        var (xp, goal) = VadPlayerPrefs.GetDailyGoalProgress();
        var streak = new Label(Localized.StringForCount("STREAK_DAYS", "{0} [day,days]", VadPlayerPrefs.GetCurrentDailyGoalStreak()), Look.TypeHeading)
        {
            Color = VadPlayerPrefs.HasCompletedDailyGoalToday() ? Look.Success : Look.TextMain,
        };
        _star.Add(new Label(Localized.Grouped(xp), Look.TypeTitle) { Anchor = Anchor.Middle, Y = Look.SpaceHair, Color = Look.TextInk, Wrap = false });
        var history = XPHistory.Of(XPDurationType.Days, Days);
        var today = new UIProgressBar();
        today.SetValueProgress(xp, goal);
        ContentView = new Column
        {
            Anchor = Anchor.Middle, Width = Look.SizePopup, Padding = Look.SpaceSection, Gap = Look.SpaceGroup, Align = Align.Stretch, Background = Surface.Panel, Overflow = Look.Shadow.Reach,
            Children =
            [
                new Row
                {
                    Align = Align.Center,
                    Children = [new Label(Localized.String("DAILY_GOAL", "Daily goal"), Look.TypeTitle) { Grow = 1 }, new IconButton(Icon.X) { Ground = Ground.Panel, Name = "Close", Clicked = OnCloseButtonPressed }],
                },
                new Row { Gap = Look.SpaceGroup, Align = Align.Center, Children = [_star, new Column { Grow = 1, Gap = Look.SpaceNear, Align = Align.Stretch, Children = [streak, today] }] },
                new Row { Children = [.. Enumerable.Range(0, Days).Select(day => Day(history, day))] },
            ],
        };
    }

    public override void ShowAnimated()
    {
        base.ShowAnimated();
        // Shrunk to nothing before the bounce starts, and at each showing, so that the star
        // doesn't stand there in full size first.
        _star.Scale = Vector2.Zero;
        _star.Bounce(Bounce);
    }

    /// <summary>A flame if the goal was reached, otherwise the progress toward it.</summary>
    private static Column Day(XPHistory history, int day) => new()
    {
        Grow = 1, Width = 0, Gap = Look.SpaceTight, Align = Align.Center,
        Children =
        [
            history.Reached[day]
                ? new IconView(Icon.Flame, Look.SizeHead) { Tone = Look.Streak }
                : new Ring(Look.SizeHead, Look.SizeGoalRing) { Tone = Look.Success, Value = (float)history.XP[day] / history.Goal },
            new Label(history.MarkOf(day) ?? "", Look.TypeLabel) { Color = Look.TextSoft, Wrap = false },
        ],
    };
}
