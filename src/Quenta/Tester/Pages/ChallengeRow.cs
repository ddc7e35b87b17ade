/*
 * Lays out up to eight challenges of a stop and draws the lines between their rings. Configure has
 * to come first, since it sets the stop and the first index that Picked, Count and Draw work from.
 * The eight items are created once and refilled, and those beyond the end of the stop are hidden.
 */
using Quenta.CourseMap;
using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Tester;

/// <summary>Challenges of a stop, side by side. The line between two completed ones is gold.</summary>
internal sealed class ChallengeRow : Row
{
    public const int Places = 8;
    public const float RowHeight = 104;

    /// <summary>
    /// With no width of their own and equal growth, the items share the row evenly, which Draw
    /// relies on to find the rings.
    /// </summary>
    private readonly ChallengeItem[] _items = [.. Enumerable.Range(0, Places).Select(_ => new ChallengeItem { Grow = 1, Width = 0 })];
    private CourseStop _stop = null!;
    private int _first;

    public ChallengeRow()
    {
        Align = Align.Stretch;
        Children = _items;
    }

    /// <summary>
    /// Marks the item whose challenge equals the value and clears the others in use. Null clears
    /// them all.
    /// </summary>
    public HJChallenge? Picked
    {
        set
        {
            foreach (var (place, item) in _items[..Count].Index()) item.IsPicked = _stop.Challenges[_first + place] == value;
        }
    }

    /// <summary>
    /// Number of places in use. A stop of 19 challenges has 3 in the row that starts at 16.
    /// </summary>
    private int Count => Math.Min(Places, _stop.Total - _first);

    /// <param name="first">Index of the first challenge in this row.</param>
    public void Configure(CourseStop stop, int first, Action<HJChallenge> pressed)
    {
        (_stop, _first) = (stop, first);
        foreach (var (place, item) in _items.Index())
        {
            item.Visible = place < Count;
            if (!item.Visible) continue;
            var challenge = stop.Challenges[first + place];
            item.Configure(challenge, stop.IsDone(first + place));
            item.Clicked = () => pressed(challenge);
        }
        // The lines depend on the stop and on what is done, so they have to be drawn anew.
        Repaint();
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = Look.SizeString };
        var step = Size.Width / Places;
        // Line i joins places i - 1 and i, so a row with a single challenge has none.
        for (var i = 1; i < Count; i++)
        {
            paint.Color = _stop.IsDone(_first + i - 1) && _stop.IsDone(_first + i) ? Look.Gold : Look.StringStill;
            // Runs from the right edge of one ring to the left edge of the next, at the height of
            // their centers. With a step of 100 and a diameter of 52, the first line goes from 76
            // to 124.
            canvas.DrawLine((i - .5f) * step + ChallengeItem.Diameter / 2, ChallengeItem.Diameter / 2, (i + .5f) * step - ChallengeItem.Diameter / 2, ChallengeItem.Diameter / 2, paint);
        }
    }
}
