using System.Collections;
using System.Numerics;
using Quenta.Platform;

namespace Quenta.Ui.Animation;

/// <summary>
/// Frame tasks that change something over time. They take their first step at once, begin with the values of that
/// moment, and end one frame after the last step.
/// </summary>
public static class ObjectAnimator
{
    public static IEnumerator ScaleTo(View view, float endScale, float seconds) =>
        ScaleTo(view, new Vector2(endScale), seconds);

    public static IEnumerator ScaleTo(View view, Vector2 endScale, float seconds)
    {
        var start = view.Scale;
        yield return Animate(seconds, t => view.Scale = t >= 1 ? endScale : Vector2.Lerp(start, endScale, Ease.SmoothStep(t)));
    }

    /// <summary>
    /// Hands <paramref name="tickAction"/> the way made so far, 0 to 1 and evenly; the last call may pass a little
    /// more than 1. <paramref name="completion"/> follows a frame later.
    /// </summary>
    public static IEnumerator Animate(float seconds, Action<float> tickAction, Action? completion = null)
    {
        for (var t = 0f; t < 1;)
        {
            t = seconds > 0 ? t + FrameTime.Delta / seconds : 1;
            tickAction(t);
            yield return null;
        }
        completion?.Invoke();
    }
}
