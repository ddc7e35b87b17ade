using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// The clock of the game, in seconds. It stops during a pause and while the program is suspended, and never runs backward.
/// </summary>
public static class VadGameTime
{
    // If real time jumps ahead of frame time, the program was suspended.
    private const double LongestJump = 2;
    private const double FramesOfSuspension = 0.4;

    /// <summary>Real time of the last pause.</summary>
    public static double lastPauseTime { get; private set; }

    /// <summary>Total real time that didn't count.</summary>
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
