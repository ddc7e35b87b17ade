/*
 * Draws an XPHistory in three layers: the axes, the curve inside a clipping window, and the marks
 * on top. Show hands the same history to the three and selects the last entry. Arrive then runs
 * one clock, the marks' Age, which both widens the window and lights the ball and dots. On each
 * step the mouse position chooses an entry, and Select moves the ball there and tells the listener
 * through Selected. The marks take their positions from the curve, so both need the same size and
 * history.
 */
using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Profile;

/// <summary>
/// The XP history, drawn as a string above hills. The ball marks the current time, and follows the mouse. Gold dots mark reached
/// goals.
/// </summary>
public sealed class DailyGoalGraph : View
{
    /// <summary>Space for the scale at the left.</summary>
    public const float Left = 56;

    /// <summary>How far the string extends beyond the graph.</summary>
    private const float Rim = 8;

    private static readonly TextPen Small = new(Look.TypeCaption with { Weight = Look.WeightStrong });

    private readonly Axes _axes = new() { Anchor = Anchor.Fill, Cached = true, Overflow = Left + 40 };
    /// <summary>
    /// The offset cancels the window's own -Rim, so the curve's origin is the graph's. The window
    /// is larger by Rim on each side, so that it doesn't cut the thick line at the edges.
    /// </summary>
    private readonly Curve _curve = new() { Anchor = Anchor.TopLeft, X = Rim, Y = Rim, Cached = true, Overflow = Rim };

    /// <summary>Its width shows how much of the string has been drawn.</summary>
    private readonly View _window = new() { X = -Rim, Y = -Rim, Clip = true, Overflow = 0 };
    private readonly Marks _marks;
    private bool _isOver;

    public DailyGoalGraph()
    {
        // The axes write their texts outside the graph, so the graph needs at least the same
        // overflow.
        Overflow = _axes.Overflow;
        TakesPointer = true;
        _window.Add(_curve);
        Children = [_axes, _window, _marks = new Marks(_curve) { Anchor = Anchor.Fill }];
    }

    /// <summary>The ball has moved to another entry.</summary>
    public Action<int>? Selected { get; set; }

    public int SelectedEntry { get; private set; }

    protected override bool IsStill => true;

    /// <summary>Selects the current time.</summary>
    public void Show(XPHistory history)
    {
        // The curve's setter also computes the values that the marks use for their positions.
        _axes.History = _curve.History = _marks.History = history;
        Select(history.XP.Length - 1, 0);
    }

    /// <summary>Draws the string, then drops the ball and lights the dots.</summary>
    public void Arrive() => Tween.Run(_marks.TimeToLight, t =>
    {
        _marks.Age = t * _marks.TimeToLight;
        // The window's width is computed from Age in LayoutChildren, so a new Age needs a new
        // layout and not just a repaint.
        InvalidateLayout();
    }, Ease.Linear, _marks, nameof(_marks.Age));

    /// <summary>
    /// Age is float.MaxValue until Arrive runs, so the window has its full width without an
    /// animation. During one, half of TimeScene gives half the width, and the window is complete
    /// when the ball begins to light.
    /// </summary>
    protected override void LayoutChildren()
    {
        (_curve.Width, _curve.Height) = (Size.Width, Size.Height);
        (_window.Width, _window.Height) = ((Size.Width + 2 * Rim) * Ease.SmoothStep(Math.Min(1, _marks.Age / Look.TimeScene)), Size.Height + 2 * Rim);
        base.LayoutChildren();
    }

    protected override void OnHover(bool over) => _isOver = over;

    protected override void OnStep()
    {
        var last = _curve.Values.Count - 1;
        // A single entry has no line to move along, and the width is divided into this many parts.
        if (last < 1) return;
        var entry = last;
        // At a width of 600 with 7 entries, x = 260 gives 260 / 600 * 6 = 2.6, so entry 3. Without
        // the mouse over the graph, the ball returns to the last entry.
        if (_isOver && Stage!.Input.MousePosition is { } mouse) entry = Math.Clamp((int)MathF.Round(FromStage(mouse).X / Size.Width * last), 0, last);
        if (entry != SelectedEntry) Select(entry, Look.TimeQuick);
    }

    public void Select(int entry, float seconds)
    {
        // Set at once and not at the end of the movement, or OnStep would start the movement again
        // at each step.
        SelectedEntry = entry;
        // The ball may still be between two entries, so it goes on from where it is now and
        // doesn't jump.
        var from = _marks.BallAt;
        Tween.Run(seconds, t => _marks.BallAt = from + (entry - from) * t, Ease.SmoothStep, _marks, nameof(_marks.BallAt));
        Selected?.Invoke(entry);
    }

    private sealed class Axes : View
    {
        private const float ToText = 16;
        private const float MarkDown = 22;

        public XPHistory? History { get; set => SetPainted(ref field, value); }

        protected override void Draw(SKCanvas canvas)
        {
            if (History is not { } history) return;
            using var paint = new SKPaint { IsAntialias = true };
            for (var i = 0; i <= 2; i++)
            {
                // From the bottom up: with a Top of 500, the lines are at the full height, half of
                // it and 0, labelled 0, 250 and 500.
                var y = Size.Height * (1 - i / 2f);
                paint.Color = i == 0 ? Look.StringStill : Look.StringStill.WithAlpha((byte)(Look.StringStill.Alpha / 2));
                canvas.DrawRect(0, y - .5f, Size.Width, 1, paint);
                Small.Write(canvas, Localized.Grouped(history.Top * i / 2), -ToText, y + 5, Look.TextMuted, Align.End);
            }
            var last = history.XP.Length - 1;
            for (var i = 0; i <= last; i++)
                if (history.MarkOf(i) is { } mark)
                    // A month begins with its first week. At the last entry, a long name is aligned to the right, or it would leave the window.
                    Small.Write(canvas, mark, Size.Width * i / last, Size.Height + MarkDown, Look.TextMuted, history.Type != XPDurationType.Weeks ? Align.Center : i < last ? Align.Start : Align.End);
        }
    }

    private sealed class Curve : LineChart
    {
        private readonly SKPaint _paint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };

        public XPHistory? History
        {
            get;
            set
            {
                field = value;
                // Scaled to the axes, so 1 is the top line: 125 XP with a Top of 500 becomes .25.
                // The history mustn't be null here.
                Values = Array.ConvertAll(value!.XP, xp => (float)xp / value.Top);
            }
        }

        protected override void Draw(SKCanvas canvas)
        {
            if (Values.Count < 2) return;
            // The same curve at full, .66 and .34 of its height. The two lower ones are darker
            // layers over the first.
            PaintHill(canvas, 1, Look.String.WithAlpha(128), Look.String.WithAlpha(15));
            PaintHill(canvas, .66f, Look.GroundDeep.WithAlpha(87), Look.GroundDeep.WithAlpha(26));
            PaintHill(canvas, .34f, Look.GroundDeep.WithAlpha(87), Look.GroundDeep.WithAlpha(26));

            // The last part is half as bright, because it isn't over yet.
            using var curve = Curve();
            _paint.IsStroke = true;
            _paint.StrokeWidth = Thickness;
            _paint.Color = Look.String.WithAlpha(128);
            canvas.DrawPath(curve, _paint);
            _paint.Color = Look.String;
            canvas.Save();
            // Everything up to the last entry but one is drawn again at full strength. With 7
            // values, only the part between the indexes 5 and 6 stays dim.
            canvas.ClipRect(new SKRect(-Overflow, -Overflow, PlaceOf(Values.Count - 2).X, Size.Height + Overflow));
            canvas.DrawPath(curve, _paint);
            canvas.Restore();
            // The paint is kept between drawings, and the hills must be filled the next time.
            _paint.IsStroke = false;
        }

        private void PaintHill(SKCanvas canvas, float share, SKColor top, SKColor foot)
        {
            using var curve = Curve(share);
            using var hill = new SKPathBuilder(curve);
            // Leads the open curve down to both lower corners, so that it encloses an area.
            hill.LineTo(Size.Width, Size.Height);
            hill.LineTo(0, Size.Height);
            hill.Close();
            using var path = hill.Detach();
            // Starts at the highest point of this hill and not of the graph, so that even a low
            // curve shows the whole fade.
            using var fall = SKShader.CreateLinearGradient(new SKPoint(0, path.Bounds.Top), new SKPoint(0, Size.Height), [top, foot], SKShaderTileMode.Clamp);
            _paint.Shader = fall;
            // With a shader, only the alpha of this colour counts, so any opaque colour would do.
            _paint.Color = SKColors.Black;
            canvas.DrawPath(path, _paint);
            // The shader is disposed at the end of the method, and the line is drawn with a plain
            // colour.
            _paint.Shader = null;
        }
    }

    /// <summary>The goal, the ball and the gold dots.</summary>
    private sealed class Marks(Curve curve) : View
    {
        private const float TimeBetween = .06f;
        private const float Dot = 6, Ball = 8, Glow = 30;

        public XPHistory? History { get; set => SetPainted(ref field, value); }

        /// <summary>The index of the ball's entry, or a point between two entries.</summary>
        public float BallAt { get; set => SetPainted(ref field, value); }

        /// <summary>Seconds since the drawing started.</summary>
        public float Age { get; set => SetPainted(ref field, value); } = float.MaxValue;

        /// <summary>
        /// Long enough for the string, for a dot at each entry and for the last dot's fade. 30
        /// entries add 30 * .06 = 1.8 seconds, even if fewer goals were reached.
        /// </summary>
        public float TimeToLight => Look.TimeScene + TimeBetween * curve.Values.Count + Look.TimeQuick;

        protected override void Draw(SKCanvas canvas)
        {
            if (History is not { } history || curve.Values.Count < 2) return;
            using var paint = new SKPaint { IsAntialias = true };
            PaintGoal(canvas, paint, history);
            var at = Math.Clamp(BallAt, 0, curve.Values.Count - 1);
            // At 2.25 the ball is a quarter of the way from entry 2 to entry 3. At a whole number
            // both ends are the same point.
            var place = Vector2.Lerp(curve.PlaceOf((int)at), curve.PlaceOf((int)MathF.Ceiling(at)), at - (int)at);
            paint.Color = Lit(Look.PlayLineCore, .6f);
            canvas.DrawRect(place.X - 1, place.Y, 2, Size.Height - place.Y, paint);
            using var glow = SKShader.CreateRadialGradient(new SKPoint(place.X, place.Y), Glow, [Lit(Look.LightCold, .5f), Look.LightCold.WithAlpha(0)], SKShaderTileMode.Clamp);
            paint.Shader = glow;
            canvas.DrawCircle(place.X, place.Y, Glow, paint);
            paint.Shader = null;
            paint.Color = Lit(Look.LightCold, 1);
            canvas.DrawCircle(place.X, place.Y, Ball, paint);

            // The ball is larger, so it becomes the rim of its dot.
            var lit = 0;
            // Only reached goals raise the count, so the dots light up at an even pace: if the
            // entries 1 and 4 are reached, the second follows after .06 seconds.
            for (var i = 0; i < history.XP.Length; i++)
            {
                if (!history.Reached[i]) continue;
                paint.Color = Lit(Look.Gold, 1, TimeBetween * lit++);
                canvas.DrawCircle(curve.PlaceOf(i).X, curve.PlaceOf(i).Y, Dot, paint);
            }
        }

        private void PaintGoal(SKCanvas canvas, SKPaint paint, XPHistory history)
        {
            // Uses the same scale as the curve: a goal of 50 with a Top of 200 lies three quarters
            // down.
            var y = Size.Height * (1 - (float)history.Goal / history.Top);
            using var dashes = SKPathEffect.CreateDash([2, 8], 0);
            paint.Color = Look.Gold;
            paint.IsStroke = true;
            paint.StrokeWidth = 2;
            paint.StrokeCap = SKStrokeCap.Round;
            paint.PathEffect = dashes;
            canvas.DrawLine(0, y, Size.Width, y, paint);
            // The caller goes on with the same paint and fills circles, so the dashes and the
            // stroke have to be undone.
            paint.PathEffect = null;
            paint.IsStroke = false;
            // The result of RoomAboveGoal is scaled like an entry's index. Draw has already
            // returned for fewer than two entries, so the divisor isn't 0.
            Small.Write(canvas, history.GoalText, Size.Width * history.RoomAboveGoal() / (history.XP.Length - 1) + 12, y - 10, Look.Gold);
        }

        /// <summary>
        /// Invisible until the string is drawn and the delay has passed, then brighter over
        /// TimeQuick up to the given alpha. With the initial Age, everything is fully lit.
        /// </summary>
        private SKColor Lit(SKColor color, float alpha, float delay = 0) =>
            color.WithAlpha((byte)(255 * alpha * Math.Clamp((Age - Look.TimeScene - delay) / Look.TimeQuick, 0, 1)));
    }
}
