using System.Numerics;

namespace Quenta.Platform;

/// <summary>
/// Recognizes accidental presses. The second click of a double click counts only on the view that got the first one, not on a view
/// that has appeared in its place. A popup ignores presses until the player can see it. Enter and Space are treated like clicks.
/// </summary>
internal sealed class HastyPresses
{
    private const double DoubleTapSeconds = .4;
    private const float DoubleTapReach = 40;
    private const double DoubleKeySeconds = .3;

    /// <summary>After this many seconds, each click of a series counts by itself, for example to go back through several pages.</summary>
    private const double LongestSeries = 1;

    private (View? View, double Time) _met;
    private (Vector2 Place, double Time, int Count) _tap;
    private (Key Key, double Time, View? User) _key;

    /// <summary>Counts taps by finger, as the system counts mouse clicks.</summary>
    public int CountTap(Vector2 place)
    {
        var isAgain = _tap.Count > 0 && FrameTime.Now - _tap.Time < DoubleTapSeconds && Vector2.Distance(place, _tap.Place) < DoubleTapReach;
        _tap = (place, FrameTime.Now, isAgain ? _tap.Count + 1 : 1);
        return _tap.Count;
    }

    /// <param name="hit">The view under the pointer.</param>
    /// <param name="top">The popup over the page, if there is one.</param>
    public bool IsHasty(View? hit, int clicks, View? top)
    {
        if (clicks == 1 || (clicks > 2 && FrameTime.Now - _met.Time > LongestSeries)) _met = (hit, FrameTime.Now);
        return hit != _met.View || (top is { IsComing: true } && hit?.IsWithin(top) == true);
    }

    public bool IsHasty(KeyPress key, View? top)
    {
        var (last, time, user) = _key;
        if (key is { Key: Key.Enter or Key.Space, IsRepeat: false })
        {
            if (top is { IsComing: true }) return true;
            var isAgain = key.Key == last && FrameTime.Now - time < DoubleKeySeconds;
            if (isAgain && user is not null && !(user.IsShown && (top is null || user.IsWithin(top)))) return true;
        }
        _key = (key.Key, FrameTime.Now, null);
        return false;
    }

    /// <summary>This view has handled the last key.</summary>
    public void Use(View view) => _key.User = view;
}
