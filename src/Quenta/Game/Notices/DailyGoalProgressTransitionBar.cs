using System.Collections;
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Game;

/// <summary>XP and streaks after a run, and the XP that the run has added.</summary>
/// <param name="Target">The XP of a full bar: the next milestone, or the record.</param>
public readonly record struct GoalProgress(int Added, int Day, int Week, int DayStreak, int Target)
{
    /// <summary>The streak to show while the added XP are counting up. If this run reaches the goal, the streak grows at that moment.</summary>
    public static int StreakAt(int shown, int streak, int after, int added, int goal) =>
        after - added <= goal && after > goal && after - added + shown <= goal ? streak - 1 : streak;
}

/// <summary>A bar that slides up after a run. It shows today's XP, with the next milestone, and the daily and weekly goals.</summary>
public sealed class DailyGoalProgressTransitionBar : View
{
    private const float BarHeight = 127;
    private const float Seconds = .3f;

    private readonly Ring _day = new(72, Look.SizeGoalRing) { Tone = Look.Success };
    private readonly Ring _week = new(56, Look.SizeGoalRing) { Anchor = Anchor.Middle, Tone = Look.String };
    private readonly Label _streak = new("", Look.TypeStrong) { Wrap = false };
    private readonly GainTail _tail = new() { Grow = 1, Margin = new Edges(Look.SpaceSection, 0) };
    private readonly Label _added = new("", Look.TypeHeading) { Color = Look.Success, Wrap = false };
    private readonly Label _value = new("", Look.TypeTitle) { Wrap = false };

    public DailyGoalProgressTransitionBar()
    {
        Anchor = Anchor.BottomEdge;
        Height = BarHeight;
        Active = false;
        _week.Add(new IconView(Icon.Flame, 28) { Anchor = Anchor.Middle, Tone = Look.Streak });
        _day.Add(_week);
        Children =
        [
            // The lower corners are below the edge of the screen.
            new View { Anchor = Anchor.Fill, Margin = new Edges(0, 0, 0, -Look.RadiusPopup), Background = Surface.CardLit with { Radius = Look.RadiusPopup } },
            new Row
            {
                Anchor = Anchor.Fill, Padding = new Edges(Look.SpaceEdge, 0), Gap = Look.SpaceNear, Align = Align.Center,
                Children =
                [
                    _day,
                    new Column { Children = [_streak, new Label(Localized.String("DAILY_GOAL", "Daily goal"), Look.TypeLabel) { Color = Look.TextSoft, Wrap = false }] },
                    _tail, _added, _value,
                ],
            },
        ];
    }

    /// <summary>Appears with the values from before the run, and then adds the new ones.</summary>
    public IEnumerator Show(GoalProgress progress)
    {
        Active = true;
        _added.Text = "";
        Paint(progress, 0);
        yield return Slide(1, 0);
        yield return Wait.Seconds(.1);
        yield return Tween.Run(Seconds, t => Paint(progress, t), Ease.SmoothStep, this);
        yield return Wait.Seconds(.2);
        if (progress.Added <= 0) yield break;
        _added.Text = "+" + progress.Added;
        yield return _added.Bounce(1.2f);
    }

    public IEnumerator Hide()
    {
        if (!Active) yield break;
        yield return Slide(0, 1);
        Active = false;
    }

    private IEnumerator Slide(float from, float to)
    {
        Offset = new Vector2(0, from * BarHeight);
        yield return Tween.Run(.2f, t => Offset = new Vector2(0, (from + (to - from) * t) * BarHeight), Ease.SmoothStep, this);
    }

    private void Paint(GoalProgress progress, float way)
    {
        var shown = (int)MathF.Round(way * progress.Added);
        float before = progress.Day - progress.Added, target = Math.Max(1, progress.Target);
        _tail.Show(before / target, before / target + way * (Math.Min(progress.Day / target, GainTail.Most) - before / target));
        _value.Text = $"{before + shown} <color=#{VadColorUtility.Hex(Look.TextSoft)}>/ {progress.Target} XP";

        var weekGoal = VadPlayerPrefs.GetWeeklyGoalXP();
        _day.Value = Math.Min(1, (before + shown) / VadPlayerPrefs.dailyGoalXP);
        _week.Value = Math.Min(1, (progress.Week - progress.Added + shown) / (float)weekGoal);
        _streak.Text = Localized.StringForCount("STREAK_DAYS", "{0} [day,days]", GoalProgress.StreakAt(shown, progress.DayStreak, progress.Day, progress.Added, VadPlayerPrefs.dailyGoalXP));
    }

    /// <summary>Old progress is pale. The star marks the target, and jumps when the bar passes it.</summary>
    private sealed class GainTail : View
    {
        /// <summary>A full bar continues a little beyond the target.</summary>
        public const float Most = 1.1f;
        private const float BallSize = 22;

        private static readonly Surface Before = Surface.Tail(Look.Blend(Look.Success, Look.SurfaceLitFoot, .5f));
        private static readonly Surface Gained = Surface.Tail(Look.Success);

        private readonly View _star = new()
        {
            Anchor = new Anchor(1 / Most, .5f, 1 / Most, .5f), Pivot = new Vector2(.5f, .5f), Width = 44, Height = 44, Background = new Surface(Look.GroundDeep) { Radius = Look.RadiusRound },
            Children = [new IconView(Icon.Star, 30) { Anchor = Anchor.Middle, Tone = Look.Gold }],
        };

        private float _before;
        private float _now;

        public GainTail()
        {
            Height = 16;
            Add(_star);
        }

        public void Show(float before, float now)
        {
            if (_now < 1 && now >= 1 && before < 1) _star.Bounce(1.3f);
            (_before, _now) = (before, now);
        }

        protected override void Draw(SKCanvas canvas)
        {
            Surface.Well.Paint(canvas, Size);
            Way(_now, Gained);
            Way(_before, Before);

            void Way(float share, Surface surface)
            {
                if (share > 0) surface.Paint(canvas, SKRect.Create(Math.Max(Size.Height, Place(share)), Size.Height));
            }
        }

        protected override void DrawOver(SKCanvas canvas) =>
            Ball.White.Paint(canvas, SKRect.Create(Math.Max(Place(_now), Size.Height / 2) - BallSize / 2, (Size.Height - BallSize) / 2, BallSize, BallSize));

        private float Place(float share) => Math.Min(1, share / Most) * Size.Width;
    }
}
