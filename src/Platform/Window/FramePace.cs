using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Keeps the frames to 60 a second at the most, whatever the screen does.</summary>
internal sealed class FramePace
{
    private const double Frame = 1 / 60.0;

    // Where the screen sets the pace, waiting the whole frame long would now and then miss its beat.
    private const double Slack = .001;

    private const double Sleep = 10;

    private double _last;
    private double _due;
    private double _lastLook;

    public void Start()
    {
        _last = FrameTime.Real - Frame;
        _lastLook = LastingClock.Seconds;
    }

    /// <summary>Begins a frame; gives the seconds since the one before.</summary>
    public double Next()
    {
        var now = FrameTime.Real;
        var passed = now - _last;
        _last = now;
        return passed;
    }

    /// <summary>Whether time went on without us since the last call, as when the machine sleeps.</summary>
    public bool HasSlept()
    {
        var passed = LastingClock.Seconds - _lastLook;
        _lastLook += passed;
        return passed > Sleep;
    }

    /// <summary>Waits until the next frame is due.</summary>
    public void Wait(float refreshRate)
    {
        var now = FrameTime.Real;
        // Without a screen that beats, the frames keep to a beat of their own: one that comes late doesn't delay the next.
        _due = WindowPainter.KeepsPace(refreshRate) ? _last + Frame - Slack : Math.Max(_due + Frame, now);
        if (_due > now) SDL_DelayNS((ulong)((_due - now) * 1e9));
    }
}
