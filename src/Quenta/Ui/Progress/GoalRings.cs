using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Today's goal round this week's, with the streak and the XP beside them.</summary>
public sealed class GoalRings : Row
{
    private readonly Ring _day = new(Look.SizeGoal, Look.SizeGoalRing) { Tone = Look.Success };
    private readonly Ring _week = new(Look.SizeGoal - 3 * Look.SizeGoalRing, Look.SizeGoalRing) { Anchor = Anchor.Middle, Tone = Look.String };
    private readonly Label _streak = new("", Look.TypeStrong) { Wrap = false };
    private readonly Label _xp = new("", Look.TypeLabel) { Color = Look.TextMuted, Wrap = false };

    public GoalRings()
    {
        Gap = Look.SpacePart;
        Align = Align.Center;
        _week.Add(new IconView(Icon.Flame, Look.SizeIconSmall) { Anchor = Anchor.Middle, Tone = Look.Streak });
        _day.Add(_week);
        Children = [_day, new Column { Children = [_streak, _xp] }];
    }

    /// <summary>Shares of the goals, the days in a row and all XP.</summary>
    public void Configure(float day, float week, int streak, int xp)
    {
        _day.Value = Math.Min(day, 1);
        _week.Value = Math.Min(week, 1);
        _streak.Text = Localized.StringForCount("STREAK_DAYS", "{0} [day,days]", streak);
        _xp.Text = VadStringFormatter.Grouped(xp) + " XP";
    }
}
