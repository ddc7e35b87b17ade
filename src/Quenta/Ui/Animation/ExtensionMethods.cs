using System.Collections;
using Quenta.Platform;

namespace Quenta.Ui.Animation;

public static class ExtensionMethods
{
    /// <summary>Fades a view, after a delay in which it stays as it is.</summary>
    public static IEnumerator FadeAlpha(this View view, float startAlpha, float endAlpha, float seconds, float delay = 0)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        yield return ObjectAnimator.Animate(seconds, t =>
            view.Alpha = t >= 1 ? endAlpha : startAlpha + (endAlpha - startAlpha) * Ease.SmoothStep(t));
    }
}
