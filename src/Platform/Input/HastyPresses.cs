using System.Numerics;

namespace Quenta.Platform;

/// <summary>
/// Tells presses that the player can't have meant. The later clicks of a double click press only what the first one met, not
/// what has come in its place; and what opens over a page takes no press before it can be seen. Enter and Space count like clicks.
/// </summary>
internal sealed class HastyPresses
{
    private const double DoubleTapSeconds = .4;
    private const float DoubleTapReach = 40;
    private const double DoubleKeySeconds = .3;

    /// <summary>Clicks that go on for longer are meant one by one, such as those on the way back through several pages.</summary>
    private const double LongestSeries = 1;

    private (View? View, double Time) _met;
    private (Vector2 Place, double Time, int Count) _tap;
    private (Key Key, double Time, View? User) _key;

    /// <summary>Counts the taps of a finger, as the system counts clicks.</summary>
    public int CountTap(Vector2 place)
    {
        var isAgain = _tap.Count > 0 && FrameTime.Now - _tap.Time < DoubleTapSeconds && Vector2.Distance(place, _tap.Place) < DoubleTapReach;
        _tap = (place, FrameTime.Now, isAgain ? _tap.Count + 1 : 1);
        return _tap.Count;
    }

    /// <param name="hit">Lies under the pointer.</param>
    /// <param name="top">The popup that lies over the page, if there is one.</param>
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

    /// <summary>A view has used the last key.</summary>
    public void Use(View view) => _key.User = view;
}
