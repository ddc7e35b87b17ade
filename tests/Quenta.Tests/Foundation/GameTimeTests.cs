/*
 * Tests the game clock that can be paused, by moving frame time and real time apart. At takes
 * absolute positions on both clocks, so the calls in a test build on each other and must go
 * forward. The headless stage is disposed before the installation, in reverse order of creation.
 */
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Tests.Foundation;

public sealed class GameTimeTests : IDisposable
{
    private readonly Installation _installation = new();
    private readonly Headless _headless = new();

    public void Dispose()
    {
        _headless.Dispose();
        _installation.Dispose();
    }

    [Fact]
    public void Suspended_time_does_not_count_but_slow_frames_do()
    {
        Assert.Equal(10, At(real: 10, frames: 10), 3);
        // Real time jumps by 60 while the frames move by 0.1, so the jump is left out and the
        // result stays 10.
        Assert.Equal(10, At(real: 70, frames: 10.1), 3);
        Assert.Equal(10.1, At(real: 70.1, frames: 10.2), 3);
        Assert.Equal(13.1, At(real: 73.1, frames: 13.2), 3);
    }

    [Fact]
    public void Paused_twice_and_resumed_once_it_runs_again_without_the_pause()
    {
        At(real: 5, frames: 5);
        VadGameTime.ToggleGameTimePause(true);
        VadGameTime.ToggleGameTimePause(true);
        Assert.Equal(5, At(real: 6, frames: 6), 3);
        VadGameTime.ToggleGameTimePause(false);
        Assert.Equal(5.5, At(real: 6.5, frames: 6.5), 3);
    }

    // Runs the frames that are due, then moves only the real clock.
    private double At(double real, double frames)
    {
        while (frames - FrameTime.Now > 1e-6) _headless.Stage.Frame(Math.Min(frames - FrameTime.Now, .25));
        _headless.Clock.Advance(real - FrameTime.Real);
        return VadGameTime.TimeWithoutPause();
    }
}
