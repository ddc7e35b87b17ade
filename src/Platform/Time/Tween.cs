using System.Numerics;

namespace Quenta.Platform;

public static class Ease
{
    public static float Linear(float t) => t;

    public static float SmoothStep(float t) => t * t * (3 - 2 * t);

    public static float InOutCubic(float t) => t < .5f ? 4 * t * t * t : 1 - MathF.Pow(2 - 2 * t, 3) / 2;
}

/// <summary>
/// Changes something smoothly over time, starting from its current state. Each property has one tween at a time, the newest. A
/// frame task can yield a tween to wait for its end. But that task may be stopped first, so put anything that must happen afterward
/// into <see cref="Then"/>.
/// </summary>
public sealed class Tween : IWaitable
{
    /// <summary>Too faint to see, but already blocks clicks on the views below.</summary>
    private const float Hint = .001f;

    private static readonly List<Tween> Running = [];

    private readonly View? _view;
    private readonly string? _property;
    private readonly float _seconds;
    private readonly Action<float> _apply;
    private readonly Func<float, float> _ease;
    private Action? _next;
    private float _passed;

    private Tween(View? view, string? property, float seconds, Action<float> apply, Func<float, float>? ease)
    {
        _view = view;
        _property = property;
        _seconds = seconds;
        _apply = apply;
        _ease = ease ?? Ease.InOutCubic;
    }

    public bool IsDone { get; private set; }

    /// <summary>Calls <paramref name="apply"/> with the eased progress, from 0 to exactly 1. With a time of 0 it finishes in the next step.</summary>
    /// <param name="property">The property of the view that changes. This stops an older tween of it.</param>
    public static Tween Run(float seconds, Action<float> apply, Func<float, float>? ease = null, View? view = null, string? property = null)
    {
        if (view is not null && property is not null) StopAll(view, property);
        var tween = new Tween(view, property, seconds, apply, ease);
        Running.Add(tween);
        return tween;
    }

    public static Tween Move(View view, Vector2 to, float seconds, Func<float, float>? ease = null)
    {
        StopAll(view, nameof(View.Offset));
        var from = view.Offset;
        return Run(seconds, t => view.Offset = Vector2.Lerp(from, to, t), ease, view, nameof(View.Offset));
    }

    public static Tween Zoom(View view, float to, float seconds, Func<float, float>? ease = null)
    {
        StopAll(view, nameof(View.Scale));
        var from = view.Scale;
        return Run(seconds, t => view.Scale = Vector2.Lerp(from, new Vector2(to), t), ease, view, nameof(View.Scale));
    }

    /// <summary>Goes through several sizes in one animation.</summary>
    public static Tween Zoom(View view, params (float To, float Seconds)[] sizes)
    {
        StopAll(view, nameof(View.Scale));
        var from = view.Scale;
        var seconds = sizes.Sum(static size => size.Seconds);
        return Run(seconds, t =>
        {
            var (before, passed, i) = (from, t * seconds, 0);
            for (; i < sizes.Length - 1 && passed >= sizes[i].Seconds; i++) (before, passed) = (new Vector2(sizes[i].To), passed - sizes[i].Seconds);
            view.Scale = Vector2.Lerp(before, new Vector2(sizes[i].To), t < 1 ? Ease.SmoothStep(Math.Min(1, passed / sizes[i].Seconds)) : 1);
        }, Ease.Linear, view, nameof(View.Scale));
    }

    public static Tween Fade(View view, float to, float seconds, Func<float, float>? ease = null)
    {
        StopAll(view, nameof(View.Alpha));
        var from = view.Alpha;
        return Run(seconds, t => view.Alpha = from + (to - from) * t, ease, view, nameof(View.Alpha));
    }

    /// <summary>Shows a view that is inactive or fading out.</summary>
    public static Tween FadeIn(View view, float seconds, Func<float, float>? ease = null)
    {
        if (!view.Active) view.Alpha = Hint;
        var tween = Fade(view, 1, seconds, ease);
        view.Active = true;
        return tween;
    }

    /// <summary>Fades a view out, and deactivates it, because an invisible view would still get clicks.</summary>
    public static Tween FadeOut(View view, float seconds, Func<float, float>? ease = null) =>
        Fade(view, 0, seconds, ease).Then(() => view.Active &= view.Alpha > 0);

    /// <summary>Starts this many seconds later. A newer tween of the same property replaces it even before that.</summary>
    public Tween After(float seconds)
    {
        _passed = -seconds;
        return this;
    }

    /// <summary>Runs once, as soon as the tween is over: at its end, when it is stopped, or when a newer one replaces it. Not if the view is destroyed.</summary>
    public Tween Then(Action next)
    {
        if (IsDone) next();
        else _next += next;
        return this;
    }

    /// <summary>Stops where it is.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        if (_next is not null) Stage.Guard(_next);
    }

    /// <summary>Stops all tweens of a view. Call this before setting its properties directly.</summary>
    public static void StopAll(View view) => StopAll(view, null);

    internal static void StepAll()
    {
        for (int i = 0, count = Running.Count; i < count; i++) Running[i].Step();
        Running.RemoveAll(static tween => tween.IsDone);
    }

    internal static void Reset() => Running.Clear();

    private static void StopAll(View view, string? property)
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i] is { _property: { } own } tween && tween._view == view && own == (property ?? own))
                tween.Stop();
    }

    private void Step()
    {
        if (_view is { IsDestroyed: true }) IsDone = true;
        if (IsDone) return;
        _passed += FrameTime.Delta;
        if (_passed < 0) return;
        Stage.Current.Stir();
        var t = _passed >= _seconds ? 1 : _passed / _seconds;
        try
        {
            _apply(t >= 1 ? 1 : _ease(t));
        }
        catch (Exception error)
        {
            ErrorLog.Write($"A tween of {_view?.Name ?? "no view"} failed", error);
            t = 1;
        }
        if (t >= 1) Stop();
    }
}
