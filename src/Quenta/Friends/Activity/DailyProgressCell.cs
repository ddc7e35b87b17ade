/*
 * Shows one day's activity as a bar whose length stands for its XP, with a flame for each
 * milestone and a badge for the number of steps. Configure fills in the texts and shows the
 * finished tail with ShowTail(1). GrowTail can follow it, and runs the same ShowTail from a tween.
 * ShowTail gets one position from EndOf and sets the tail, the ball and the flames by it.
 * Flame.PlaceOf is the common scale: it places the flames, and EndOf measures between them.
 */
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Friends;

/// <summary>A day as a note on a string: the length of its tail shows the XP, and the flames along it are milestones.</summary>
public sealed class DailyProgressCell : Button
{
    public const float CellHeight = 125;
    /// <summary>
    /// A day at or above the last milestone ends this far past the last flame, however much XP it
    /// has.
    /// </summary>
    private const float TailEndBehindLast = 48;
    /// <summary>
    /// Where the scale below the first milestone begins, so that even a single XP gives a tail that
    /// shows beside the head.
    /// </summary>
    private const float TailFromStart = 184;

    private readonly Head _day = new("", Look.SizeHeadLarge) { Anchor = Anchor.MiddleLeft, X = Look.SpaceEdge, Tone = Look.SurfaceLit };
    private readonly Label _xp = new("", Look.TypeHeading);
    private readonly Label _name = new("", Look.TypeLabel) { Color = Look.TextSoft };
    /// <summary>
    /// Starts at the same X as the head of the day, so its width includes the part at the head.
    /// </summary>
    private readonly HotTail _tail = new() { Anchor = Anchor.MiddleLeft, X = Look.SpaceEdge, Height = Look.NoteTail };
    private readonly Ball _now = new() { Anchor = Anchor.MiddleLeft };
    private readonly Flame[] _flames = [.. VadPlayerPrefs.experienceStarMilestones.Select((_, i) => new Flame { X = Flame.PlaceOf(i) })];
    private readonly More _more = new() { Anchor = Anchor.MiddleRight, X = -Look.SpaceEdge, Focusable = false };

    private ActivityRow _row = new(new VadDate());
    private Tween? _growing;

    public DailyProgressCell()
    {
        Yields = false;
        FocusRadius = Look.RadiusCard;
        Children =
        [
            _tail, _now, .. _flames, _day,
            new Row { X = 128, Y = 19, Gap = Look.SpaceTight, Align = Align.End, Children = [_xp, _name] },
            _more,
        ];
        _more.Clicked = Click;
    }

    public void Configure(ActivityRow row)
    {
        // A tween that is still running would go on to call ShowTail, now with the new row, and
        // undo the full tail set below.
        _growing?.Stop();
        _row = row;
        _day.Text = $"{row.Date.Day}";
        _xp.Text = $"{Localized.Grouped(row.XP)} XP";
        _name.Text = row.Date.DayMonthString();
        _name.Active = Usable;
        // The first flame can carry the streak in place of its milestone; the others show the XP
        // they stand for.
        for (var i = 0; i < _flames.Length; i++)
            _flames[i].Text = i == 0 && row.ShowsStreak ? Localized.StringForCount("STREAK_DAYS", "{0} [day,days]", row.Streak) : Localized.Grouped(VadPlayerPrefs.experienceStarMilestones[i]);
        _now.Active = row.Date.IsSameDate(VadDate.Now());
        _more.Steps = row.Steps;
        // Clicked is read here and not observed, so it has to be set before Configure for the
        // badge to appear.
        _more.Active = row.Steps > 0 && Clicked is not null;
        ShowTail(1);
    }

    /// <summary>The tail grows, and lights the flames that it passes.</summary>
    public void GrowTail(float delay)
    {
        // Empties the tail at once, because the tween starts only after the delay and Configure
        // has left the tail at full length.
        ShowTail(0);
        _growing = Tween.Run(Look.TimeMove, ShowTail, Ease.SmoothStep, this, nameof(GrowTail)).After(delay);
    }

    private void ShowTail(float share)
    {
        // Interpolates from the right edge of the head to the end for this XP. A share of 0 leaves
        // only the part at the head, and 1 gives exactly the distance from EndOf.
        var end = Look.SpaceEdge + Look.SizeHeadLarge + (EndOf(_row.XP) - Look.SpaceEdge - Look.SizeHeadLarge) * share;
        _tail.Width = end - Look.SpaceEdge;
        // The ball sits inside the tip of the tail, but on a day with little or no XP it is held
        // at the right edge of the head, so that it doesn't slide over the day number.
        _now.X = Math.Max(end - Look.SizeBall, Look.SpaceEdge + Look.SizeHeadLarge);
        // A flame needs both: the row has to count it as lit, and the tail has to have reached its
        // centre. That is why the flames light one by one while the tail grows.
        for (var i = 0; i < _flames.Length; i++) _flames[i].IsLit = _row.IsLit(i) && Flame.PlaceOf(i) <= end;
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = Look.Blend(Look.String, Look.StringStill, Light), StrokeWidth = Look.SizeString };
        canvas.DrawLine(0, Size.Height / 2, Size.Width, Size.Height / 2, paint);
    }

    /// <summary>The distance between two flames is proportional to the XP between them.</summary>
    private static float EndOf(int xp)
    {
        // No XP means no tail beyond the head; the formula below would start at TailFromStart
        // instead.
        if (xp == 0) return Look.SpaceEdge + Look.SizeHeadLarge;
        var milestones = VadPlayerPrefs.experienceStarMilestones;
        // Relies on milestones in ascending order. The comparison is strict, so XP equal to a
        // milestone belongs to the stretch after it and ends exactly on its flame.
        var next = Array.FindIndex(milestones, milestone => milestone > xp);
        if (next < 0) return Flame.PlaceOf(milestones.Length - 1) + TailEndBehindLast;
        var (from, start) = next == 0 ? (0, Look.SpaceEdge + TailFromStart) : (milestones[next - 1], Flame.PlaceOf(next - 1));
        // Halfway in XP between the first two milestones, the tail ends at 408 + 154 / 2 = 485.
        // The multiplication comes first and is in floats, so the division doesn't cut off the
        // fraction.
        return start + (Flame.PlaceOf(next) - start) * (xp - from) / (milestones[next] - from);
    }

    /// <summary>Gets hotter with each flame.</summary>
    private sealed class HotTail : View
    {
        private const float Hottest = 976;

        protected override void Draw(SKCanvas canvas)
        {
            // The gradient spans a fixed 976 units and not the width, so a short tail shows only
            // the first colours and a growing one uncovers the rest without shifting them.
            // Look.Heat needs four colours, one for each stop.
            using var heat = SKShader.CreateLinearGradient(default, new SKPoint(Hottest, 0), Look.Heat, [64 / Hottest, 300 / Hottest, 560 / Hottest, 1], SKShaderTileMode.Clamp);
            using var light = SKShader.CreateLinearGradient(default, new SKPoint(0, Size.Height * Look.LightReach), [Look.Light, Look.Light.WithAlpha(0)], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, Shader = heat };
            canvas.DrawRoundRect(0, 0, Size.Width, Size.Height, Size.Height / 2, Size.Height / 2, paint);
            // Paints the same shape again, with a light that fades out toward the bottom, on top
            // of the heat.
            paint.Shader = light;
            canvas.DrawRoundRect(0, 0, Size.Width, Size.Height, Size.Height / 2, Size.Height / 2, paint);
        }
    }

    /// <summary>The number of pieces that brought the XP.</summary>
    private sealed class More : LitButton
    {
        private readonly Label _steps = new("", Look.TypeStrong);

        public More()
        {
            FocusRadius = Look.RadiusHead;
            Background = Surface.Bright(Look.SurfaceCard, Look.RadiusHead) with { Edge = Look.EdgeQuiet };
            Children =
            [
                new Row
                {
                    Height = Look.SizeGrip, Gap = Look.SpaceHair, Align = Align.Center, Padding = new Edges(Look.SpacePart, 0, Look.SpaceNear, 0),
                    Children = [_steps, new IconView(Icon.CaretRight, Look.SizeIconTiny) { Tone = Look.TextMuted }],
                },
            ];
        }

        public int Steps { set => _steps.Text = $"+{value}"; }
    }

    private sealed class Flame : View
    {
        private const float First = 408;
        private const float Step = 154;
        private static readonly Surface Lit = Surface.Bright(Look.Gold, Look.RadiusRound) with { Edge = default };
        private static readonly Surface Dark = new(Look.GroundDeep) { Radius = Look.RadiusRound };

        private readonly IconView _icon = new(Icon.Flame) { Anchor = Anchor.Middle };
        /// <summary>
        /// Hangs below the circle: its top is pinned to the circle's bottom edge, and without
        /// wrapping it can be wider than the circle.
        /// </summary>
        private readonly Label _text = new("", Look.TypeCaption with { Weight = Look.WeightStrong }) { Anchor = Anchor.Bottom, Pivot = new(.5f, 0), Y = Look.SpaceHair, Wrap = false };

        public Flame()
        {
            Anchor = Anchor.MiddleLeft;
            Pivot = new(.5f, .5f);
            Width = Height = Look.SizeGrip;
            Children = [_icon, _text];
        }

        public bool IsLit
        {
            set
            {
                Background = value ? Lit : Dark;
                _icon.Tone = value ? Look.TextInk : Look.StringStill;
                _text.Color = value ? Look.TextMain : Look.TextMuted;
            }
        }

        public string Text { set => _text.Text = value; }

        /// <summary>
        /// Gives the centre of the flame, as the pivot is in the middle: 408, 562, 716 and so on.
        /// </summary>
        public static float PlaceOf(int flame) => First + Step * flame;
    }
}
