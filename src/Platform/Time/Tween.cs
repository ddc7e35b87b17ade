using System.Numerics;

namespace Quenta.Platform;

public static class Ease
{
    public static float Linear(float t) => t;

    public static float SmoothStep(float t) => t * t * (3 - 2 * t);

    public static float InOutCubic(float t) => t < .5f ? 4 * t * t * t : 1 - MathF.Pow(2 - 2 * t, 3) / 2;
}

/// <summary>Changes something smoothly over time. A frame task can yield it to wait for its end.</summary>
public sealed class Tween : IWaitable
{
    private static readonly List<Tween> Running = [];

    private readonly View? _view;
    private readonly float _seconds;
    private readonly Action<float> _apply;
    private readonly Func<float, float> _ease;
    private string _property = "";
    private float _passed;

    private Tween(View? view, float seconds, Action<float> apply, Func<float, float>? ease)
    {
        _view = view;
        _seconds = seconds;
        _apply = apply;
        _ease = ease ?? Ease.InOutCubic;
    }

    public bool IsDone { get; private set; }

    /// <summary>Calls <paramref name="apply"/> with the eased way from 0 to exactly 1. A time of 0 lands in the next step.</summary>
    public static Tween Run(float seconds, Action<float> apply, Func<float, float>? ease = null, View? view = null)
    {
        var tween = new Tween(view, seconds, apply, ease);
        Running.Add(tween);
        return tween;
    }

    public static Tween Move(View view, Vector2 to, float seconds, Func<float, float>? ease = null)
    {
        var from = view.Offset;
        return Replace(view, nameof(View.Offset), Run(seconds, t => view.Offset = Vector2.Lerp(from, to, t), ease, view));
    }

    public static Tween Zoom(View view, float to, float seconds, Func<float, float>? ease = null)
    {
        var from = view.Scale;
        return Replace(view, nameof(View.Scale), Run(seconds, t => view.Scale = Vector2.Lerp(from, new Vector2(to), t), ease, view));
    }

    public static Tween Fade(View view, float to, float seconds, Func<float, float>? ease = null)
    {
        var from = view.Alpha;
        return Replace(view, nameof(View.Alpha), Run(seconds, t => view.Alpha = from + (to - from) * t, ease, view));
    }

    /// <summary>Leaves everything where it is.</summary>
    public void Stop() => IsDone = true;

    internal static void StepAll()
    {
        for (int i = 0, count = Running.Count; i < count; i++) Running[i].Step();
        Running.RemoveAll(static tween => tween.IsDone);
    }

    internal static void Reset() => Running.Clear();

    /// <summary>What was on its way elsewhere gives up: the one that ends later would win, and not the one that was wanted last.</summary>
    private static Tween Replace(View view, string property, Tween tween)
    {
        foreach (var other in Running)
            if (other._view == view && other._property == property)
                other.Stop();
        tween._property = property;
        return tween;
    }

    private void Step()
    {
        if (_view is { IsDestroyed: true }) IsDone = true;
        if (IsDone) return;
        Stage.Current.Stir();
        _passed += FrameTime.Delta;
        var t = _passed >= _seconds ? 1 : _passed / _seconds;
        IsDone = t >= 1;
        try
        {
            _apply(t >= 1 ? 1 : _ease(t));
        }
        catch (Exception error)
        {
            ErrorLog.Write($"A tween of {_view?.Name ?? "no view"} failed", error);
            IsDone = true;
        }
    }
}
