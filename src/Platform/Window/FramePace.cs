using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Limits the frame rate to 60 a second, whatever the screen does.</summary>
internal sealed class FramePace
{
    private const double Frame = 1 / 60.0;

    // If the screen sets the pace, waiting for a full frame would sometimes miss its refresh.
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

    /// <summary>Starts a frame; returns the seconds since the last one.</summary>
    public double Next()
    {
        var now = FrameTime.Real;
        var passed = now - _last;
        _last = now;
        return passed;
    }

    /// <summary>Whether there was a long gap since the last call, because the machine was asleep.</summary>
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
        // If the screen doesn't set the pace, frames follow a fixed schedule: a late frame doesn't delay the next one.
        _due = WindowPainter.KeepsPace(refreshRate) ? _last + Frame - Slack : Math.Max(_due + Frame, now);
        if (_due > now) SDL_DelayNS((ulong)((_due - now) * 1e9));
    }
}
