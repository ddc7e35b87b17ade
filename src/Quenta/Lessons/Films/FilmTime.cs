/*
 * Shows how far a film has played and lets the player drag to another time. The owner calls Show
 * with the current second, which moves the bar and rewrites both labels. Changes of the bar travel
 * the other way, through Moved, so the owner does the seeking.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Lessons;

/// <summary>The current time of a film, a bar with a ball to drag, and the length.</summary>
internal sealed class FilmTime : Row
{
    private readonly Label _now = new("", Look.TypeLabel with { Weight = Look.WeightTitle });
    private readonly Label _length = new("", Look.TypeLabel with { Weight = Look.WeightTitle }) { Color = Look.TextMuted };
    private readonly Line _line = new() { Grow = 1 };

    public FilmTime()
    {
        Gap = Look.SpacePart;
        Align = Align.Center;
        Height = Look.SizeIcon;
        _line.Changed = second => Moved?.Invoke(second);
        Children = [_now, _line, _length];
    }

    public Action<float>? Moved { get; set; }

    public void Show(double second, float length)
    {
        _line.Max = length;
        // A pressed bar keeps its own value, or playback would pull the ball away from the finger.
        if (!_line.IsPressed) _line.Set((float)second, tell: false);
        _now.Text = VadStringFormatter.TimeToMinutesAndSeconds((int)second);
        // Rounded, while the current time is cut off: at the end of 12.6 seconds, the labels stand
        // for 12 and 13.
        _length.Text = VadStringFormatter.TimeToMinutesAndSeconds((int)MathF.Round(length));
    }

    private sealed class Line : Slider
    {
        private static readonly Surface Passed = Surface.Tail(Look.String);

        public Line()
        {
            Height = Look.SizeIcon;
            Inset = Look.SizeBall / 2;
            FocusRadius = Look.RadiusRound;
        }

        protected override void Draw(SKCanvas canvas)
        {
            var top = (Size.Height - Look.SizeTail) / 2;
            // Inset is half a ball, so shares 0 and 1 put the ball flush with either end.
            var x = Inset + Share * (Size.Width - 2 * Inset);
            Surface.Well.Paint(canvas, SKRect.Create(0, top, Size.Width, Look.SizeTail));
            Passed.Paint(canvas, SKRect.Create(0, top, x, Look.SizeTail));
            Ball.White.Paint(canvas, SKRect.Create(x - Look.SizeBall / 2, (Size.Height - Look.SizeBall) / 2, Look.SizeBall, Look.SizeBall));
        }
    }
}
