using System.Numerics;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Profile;

/// <summary>
/// The history of XP is a string laid over hills. The ball stands on now, and follows the mouse. Gold dots: the goal was reached.
/// </summary>
public sealed class DailyGoalGraph : View
{
    /// <summary>Room for the scale at the left, and for what stands below the graph.</summary>
    public const float Left = 56, Foot = 30;
    private const float ScaleToText = 16;
    private const float MarkDown = 22;

    private static readonly TextPen Small = new(Look.TypeCaption with { Weight = Look.WeightStrong });

    private readonly Curve _curve = new() { Anchor = Anchor.Fill, Cached = true, Overflow = Left + ScaleToText + 24 };
    private readonly Marker _marker;
    private Tween? _sliding;

    public DailyGoalGraph()
    {
        Overflow = _curve.Overflow;
        TakesPointer = false;
        Children = [_curve, _marker = new Marker(_curve) { Anchor = Anchor.Fill, Overflow = 32 }];
    }

    /// <summary>The ball stands on another time than before.</summary>
    public Action<int>? Selected { get; set; }

    public int SelectedEntry { get; private set; }

    protected override bool IsStill => true;

    /// <summary>The current time is selected.</summary>
    public void Show(XPHistory history)
    {
        _curve.Show(history);
        Select(history.XP.Length - 1, .01f);
    }

    /// <summary>The string draws itself, and then the dots light up.</summary>
    public void Arrive()
    {
        _marker.Alpha = 0;
        _curve.Draw(() => Tween.Fade(_marker, 1, Look.TimeQuick));
    }

    protected override void OnStep()
    {
        var last = _curve.Values.Count - 1;
        if (last < 1) return;
        var entry = last;
        if (Stage!.Input.MousePosition is { } mouse && FromStage(mouse) is var place && Contains(place)) entry = Math.Clamp((int)MathF.Round(place.X / Size.Width * last), 0, last);
        if (entry != SelectedEntry) Select(entry, Look.TimeQuick);
    }

    private void Select(int entry, float seconds)
    {
        SelectedEntry = entry;
        _sliding?.Stop();
        var from = _marker.At;
        _sliding = Tween.Run(seconds, t => _marker.At = from + (entry - from) * t, Ease.SmoothStep, this);
        Selected?.Invoke(entry);
    }

    private sealed class Curve : LineChart
    {
        private const float TimeBetweenDots = .06f;
        private const float Dot = 6;

        /// <summary>Seconds since the string began to draw itself.</summary>
        private float _age = float.MaxValue;
        private XPHistory? _history;

        private float AgeOfLastDot => Look.TimeScene + TimeBetweenDots * Values.Count + Look.TimeQuick;

        public void Show(XPHistory history)
        {
            _history = history;
            Values = Array.ConvertAll(history.XP, xp => (float)xp / history.Top);
        }

        public void Draw(Action hasLanded)
        {
            var landed = false;
            Tween.Run(AgeOfLastDot, t =>
            {
                _age = t >= 1 ? float.MaxValue : t * AgeOfLastDot;
                Repaint();
                if (landed || _age < Look.TimeScene) return;
                landed = true;
                hasLanded();
            }, Ease.Linear, this);
        }

        protected override void Draw(SKCanvas canvas)
        {
            if (_history is not { } history || Values.Count < 2) return;
            using var paint = new SKPaint { IsAntialias = true, IsDither = true };
            PaintScale(canvas, paint, history);
            using var curve = Curve();
            canvas.Save();
            var drawn = Ease.SmoothStep(Math.Min(1, _age / Look.TimeScene));
            canvas.ClipRect(new SKRect(-Overflow, -Overflow, drawn < 1 ? drawn * Size.Width : Size.Width + Overflow, Size.Height + Overflow));
            PaintHill(canvas, paint, 1, Look.String.WithAlpha(128), Look.String.WithAlpha(15));
            PaintHill(canvas, paint, .66f, Look.GroundDeep.WithAlpha(87), Look.GroundDeep.WithAlpha(26));
            PaintHill(canvas, paint, .34f, Look.GroundDeep.WithAlpha(87), Look.GroundDeep.WithAlpha(26));
            PaintGoal(canvas, paint, history);
            PaintString(canvas, paint, curve);
            canvas.Restore();
            PaintDots(canvas, paint, history);
        }

        private void PaintScale(SKCanvas canvas, SKPaint paint, XPHistory history)
        {
            for (var i = 0; i <= 2; i++)
            {
                var y = Size.Height * (1 - i / 2f);
                paint.Color = i == 0 ? Look.StringStill : Look.StringStill.WithAlpha((byte)(Look.StringStill.Alpha / 2));
                canvas.DrawRect(0, y - .5f, Size.Width, 1, paint);
                Small.Write(canvas, VadStringFormatter.Grouped(history.Top * i / 2), -ScaleToText, y + 5, Look.TextMuted, Align.End);
            }
            for (var i = 0; i < history.XP.Length; i++)
                if (history.MarkOf(i) is { } mark)
                    Small.Write(canvas, mark, PlaceOf(i).X, Size.Height + MarkDown, Look.TextMuted, history.Type == XPDurationType.Weeks ? Align.Start : Align.Center);
        }

        private void PaintHill(SKCanvas canvas, SKPaint paint, float share, SKColor top, SKColor foot)
        {
            using var curve = Curve(share);
            using var hill = new SKPathBuilder(curve);
            hill.LineTo(Size.Width, Size.Height);
            hill.LineTo(0, Size.Height);
            hill.Close();
            using var path = hill.Detach();
            using var fall = SKShader.CreateLinearGradient(new SKPoint(0, path.Bounds.Top), new SKPoint(0, Size.Height), [top, foot], SKShaderTileMode.Clamp);
            paint.Shader = fall;
            paint.Color = SKColors.Black;
            canvas.DrawPath(path, paint);
            paint.Shader = null;
        }

        private void PaintGoal(SKCanvas canvas, SKPaint paint, XPHistory history)
        {
            var y = Size.Height * (1 - (float)history.Goal / history.Top);
            using var dashes = SKPathEffect.CreateDash([2, 8], 0);
            paint.Color = Look.Gold;
            paint.IsStroke = true;
            paint.StrokeWidth = 2;
            paint.StrokeCap = SKStrokeCap.Round;
            paint.PathEffect = dashes;
            canvas.DrawLine(0, y, Size.Width, y, paint);
            paint.PathEffect = null;
            paint.IsStroke = false;
            Small.Write(canvas, history.GoalText, RoomAbove(y) + 12, y - 10, Look.Gold);
        }

        /// <summary>The first place above a line where the string stays out of the way of a word.</summary>
        private float RoomAbove(float y)
        {
            for (var i = 0; i + 2 < Values.Count; i++)
            {
                var places = Enumerable.Range(i, 3).Select(at => PlaceOf(at).Y).ToArray();
                if (places.All(place => place > y + 8) || places.All(place => place < y - 32)) return PlaceOf(i).X;
            }
            return 0;
        }

        /// <summary>The last stretch is half as bright: it is not over yet.</summary>
        private void PaintString(SKCanvas canvas, SKPaint paint, SKPath curve)
        {
            paint.IsStroke = true;
            paint.StrokeWidth = Thickness;
            paint.StrokeJoin = SKStrokeJoin.Round;
            paint.Color = Look.String.WithAlpha(128);
            canvas.DrawPath(curve, paint);
            paint.Color = Look.String;
            canvas.Save();
            canvas.ClipRect(new SKRect(-Overflow, -Overflow, PlaceOf(Values.Count - 2).X, Size.Height + Overflow));
            canvas.DrawPath(curve, paint);
            canvas.Restore();
            paint.IsStroke = false;
        }

        private void PaintDots(SKCanvas canvas, SKPaint paint, XPHistory history)
        {
            var lit = 0;
            for (var i = 0; i < history.XP.Length - 1; i++)
            {
                if (!history.Reached[i]) continue;
                var light = Math.Clamp((_age - Look.TimeScene - TimeBetweenDots * lit++) / Look.TimeQuick, 0, 1);
                paint.Color = Look.Gold.WithAlpha((byte)(255 * light));
                canvas.DrawCircle(PlaceOf(i).X, PlaceOf(i).Y, Dot, paint);
            }
        }
    }

    private sealed class Marker(Curve curve) : View
    {
        private const float Radius = 8;

        /// <summary>The entry it stands on, or a place between two.</summary>
        public float At { get; set => SetPainted(ref field, value); }

        protected override void Draw(SKCanvas canvas)
        {
            if (curve.Values.Count < 2) return;
            var at = Math.Clamp(At, 0, curve.Values.Count - 1);
            var place = Vector2.Lerp(curve.PlaceOf((int)at), curve.PlaceOf((int)MathF.Ceiling(at)), at - (int)at);
            using var paint = new SKPaint { IsAntialias = true, Color = Look.PlayLineCore.WithAlpha(153) };
            canvas.DrawRect(place.X - 1, place.Y, 2, Size.Height - place.Y, paint);
            using var glow = SKShader.CreateRadialGradient(new SKPoint(place.X, place.Y), 30, [Look.LightCold.WithAlpha(128), Look.LightCold.WithAlpha(0)], SKShaderTileMode.Clamp);
            paint.Shader = glow;
            canvas.DrawCircle(place.X, place.Y, 30, paint);
            paint.Shader = null;
            paint.Color = Look.LightCold;
            canvas.DrawCircle(place.X, place.Y, Radius, paint);
        }
    }
}
