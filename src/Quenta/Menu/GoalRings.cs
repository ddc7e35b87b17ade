using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Menu;

/// <summary>Progress toward the daily and the weekly goal: the outer ring is today, the inner one this week.</summary>
public sealed class GoalRings : Row, IShowsPlayerData
{
    private const float OuterSize = 60;
    private const float InnerSize = 42;
    private const float Thickness = 6;

    private readonly Ring _today = new(OuterSize, Thickness) { Tone = Look.Success };
    private readonly Ring _week = new(InnerSize, Thickness) { Anchor = Anchor.Middle, Tone = Look.String };
    private readonly IconView _flame = new(Icon.Flame, Look.SizeIconSmall) { Anchor = Anchor.Middle };
    private readonly Label _streak = new("", Look.TypeStrong);
    private readonly Label _xp = new("", Look.TypeLabel) { Color = Look.TextMuted };
    private DateTime _endOfHour;

    public GoalRings()
    {
        Gap = Look.SpacePart;
        Align = Align.Center;
        _week.Add(_flame);
        _today.Add(_week);
        _today.Add(News);
        // Without this label, it would look on Mondays as if all XP were lost.
        var week = new Label(Localized.String("PROFILE_THIS_WEEK", "This week"), Look.TypeLabel) { Color = Look.TextFaint };
        Children = [_today, new Column { Children = [_streak, new Row { Gap = Look.SpaceTight, Children = [_xp, week] }] }];
    }

    /// <summary>Shown while the activity has something new.</summary>
    public NewsDot News { get; } = new() { Active = false };

    /// <summary>Shows the latest progress with an animation.</summary>
    public void UpdateDailyGoalProgressBar()
    {
        var now = FrameTime.WallClock;
        _endOfHour = now.Date.AddHours(now.Hour + 1);
        var days = VadPlayerPrefs.GetCurrentDailyGoalStreak();
        var xpOfWeek = VadPlayerPrefs.GetWeeklyGoalProgressWeeksAgo(0);
        _today.MoveTo(ShareOf(VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), VadPlayerPrefs.dailyGoalXP));
        _week.MoveTo(ShareOf(xpOfWeek, VadPlayerPrefs.GetWeeklyGoalXP()));
        _flame.Tone = days > 0 ? Look.Streak : Look.TextFaint;
        _streak.Text = Localized.StringForCount("STREAK_DAYS", "{0} [day,days]", days);
        _xp.Text = Localized.Grouped(xpOfWeek) + " XP";
    }

    void IShowsPlayerData.Refresh() => UpdateDailyGoalProgressBar();

    protected override bool IsStill => true;

    protected override void OnStep()
    {
        if (FrameTime.WallClock < _endOfHour) return;
        UpdateDailyGoalProgressBar();
        // A new day always starts at a full hour. Other open pages show days, too.
        PlayerData.Changed();
    }

    private static float ShareOf(int xp, int goal) => Math.Min(1, (float)xp / Math.Max(1, goal));
}
