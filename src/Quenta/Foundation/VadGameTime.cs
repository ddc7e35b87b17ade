using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// The clock of everything that is played, in seconds. It stands still while it is paused and while the program is
/// suspended, and never goes back.
/// </summary>
public static class VadGameTime
{
    // Real time that jumps on while hardly a frame passed was spent suspended.
    private const double LongestJump = 2;
    private const double FramesOfSuspension = 0.4;

    /// <summary>Real time at the last pause.</summary>
    public static double lastPauseTime { get; private set; }

    /// <summary>Real time that did not count.</summary>
    public static double pausedTime { get; private set; }

    private static double _lastTimeWithoutPause;
    private static double _previousTime;
    private static double _previousFrameTime;

    public static bool gameTimeIsPaused { get; private set; }

    public static double TimeWithoutPause()
    {
        if (gameTimeIsPaused) return _lastTimeWithoutPause;
        var now = FrameTime.Real;
        var time = now - pausedTime;
        var wasSuspended = time - _previousTime > LongestJump && FrameTime.Now - _previousFrameTime < FramesOfSuspension;
        if (time < _previousTime || wasSuspended) time = _previousTime;
        _previousTime = time;
        pausedTime = now - time;
        _previousFrameTime = FrameTime.Now;
        return time;
    }

    public static void ToggleGameTimePause(bool paused)
    {
        if (paused == gameTimeIsPaused) return;
        if (paused)
        {
            _lastTimeWithoutPause = TimeWithoutPause();
            lastPauseTime = FrameTime.Real;
        }
        else pausedTime += FrameTime.Real - lastPauseTime;
        gameTimeIsPaused = paused;
    }
}
