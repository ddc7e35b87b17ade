using System.Numerics;

namespace Quenta.Platform;

/// <summary>
/// Recognizes accidental presses. The second click of a double click counts only on the view that got the first one, not on a view
/// that has appeared in its place. A popup ignores presses until the player can see it. Enter and Space are treated like clicks.
/// Going back does no harm, so a player who clicks fast on one back button after the other loses at most the second click.
/// </summary>
internal sealed class HastyPresses
{
    private const double DoubleTapSeconds = .4;
    private const float DoubleTapReach = 40;
    private const double DoubleKeySeconds = .3;

    /// <summary>After this many seconds, each click of a series counts by itself.</summary>
    private const double LongestSeries = 1;

    /// <summary>Two clicks on back buttons that are further apart are no double click, whatever the system says.</summary>
    private const double BackSeconds = .3;

    private (View? View, double Time) _met;
    private double _lastClick;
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
        var pause = FrameTime.Now - _lastClick;
        _lastClick = FrameTime.Now;
        var isNew = clicks == 1 || (clicks > 2 && FrameTime.Now - _met.Time > LongestSeries)
            || ((clicks > 2 || pause > BackSeconds) && GoesBack(hit) && GoesBack(_met.View));
        if (isNew) _met = (hit, FrameTime.Now);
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

    private static bool GoesBack(View? view) => view is Button { Shortcut: Key.Escape };
}
