using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Keeps the frames to 60 a second at the most, whatever the screen does.</summary>
internal sealed class FramePace
{
    private const double Frame = 1 / 60.0;

    // Where the screen sets the pace, waiting the whole frame long would now and then miss its beat.
    private const double Slack = .001;

    private double _last;

    public void Start() => _last = FrameTime.Real - Frame;

    /// <summary>Begins a frame; gives the seconds since the one before.</summary>
    public double Next()
    {
        var now = FrameTime.Real;
        var passed = now - _last;
        _last = now;
        return passed;
    }

    /// <summary>Waits until the next frame is due.</summary>
    public void Wait(float refreshRate)
    {
        var rest = _last + Frame - FrameTime.Real;
        if (WindowPainter.KeepsPace(refreshRate)) rest -= Slack;
        if (rest > 0) SDL_DelayPrecise((ulong)(rest * 1e9));
    }
}
