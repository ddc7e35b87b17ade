using Quenta.Platform;

namespace Quenta.Ui;

/// <summary>Animations that draw attention to a view.</summary>
public static class Bounces
{
    public static Tween Bounce(this View view, float factor) => Tween.Zoom(view, (factor, .15f), (.9f, .15f), (1, .3f));

    public static Tween BounceUp(this View view, float factor, float duration) => Tween.Zoom(view, (factor, duration / 2), (1, duration / 2));
}
