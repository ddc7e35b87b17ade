/*
 * Draws a challenge's progress as one bar per step, or as a single proportional bar when the steps
 * would get too narrow.
 */
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Menu;

/// <summary>A bar for each step of a challenge, filled once it is completed. Too many steps share one bar.</summary>
public sealed class StepTails : View
{
    private const float Gap = Look.SpaceHair;

    private Surface _full = Surface.Tail(Look.Action);

    public StepTails()
    {
        Height = Look.SizeTail;
        Overflow = 0;
    }

    public int Count { get; set => SetPainted(ref field, value); } = 1;

    public int Completed { get; set => SetPainted(ref field, value); }

    public SKColor Tone
    {
        set
        {
            _full = Surface.Tail(value);
            Repaint();
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        // Count bars have only Count - 1 gaps, hence the extra Gap: with 100 wide, a gap of 4 and
        // 4 bars, (100 + 4) / 4 - 4 = 22.
        var width = (Size.Width + Gap) / Count - Gap;
        if (width < 2 * Size.Height)
        {
            Surface.Well.Paint(canvas, Size);
            // Never narrower than it is high, so a small share such as 1 of 100 still shows.
            if (Completed > 0) _full.Paint(canvas, SKRect.Create(Math.Max(Size.Height, Size.Width * Completed / Count), Size.Height));
            return;
        }
        for (var i = 0; i < Count; i++) (i < Completed ? _full : Surface.Well).Paint(canvas, SKRect.Create(i * (width + Gap), 0, width, Size.Height));
    }
}
