using System.Numerics;
using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Animations that draw attention to a view.</summary>
public static class Bounces
{
    public static Tween Bounce(this View view, float factor) => Tween.Zoom(view, (factor, .15f), (.9f, .15f), (1, .3f));

    /// <summary>Comes into sight from this far below its place.</summary>
    public static void ComeUp(this View view, float distance, float delay)
    {
        view.Offset = new Vector2(0, distance);
        view.Alpha = 0;
        Tween.Fade(view, 1, Look.TimeMove).After(delay);
        Tween.Move(view, Vector2.Zero, Look.TimeMove).After(delay);
    }

    public static Tween BounceUp(this View view, float factor, float duration) => Tween.Zoom(view, (factor, duration / 2), (1, duration / 2));
}
