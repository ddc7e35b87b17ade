using System.Globalization;
using Quenta.Platform;

namespace Quenta.Tests;

/// <summary>
/// A newly installed program: nothing stored, the play state at its defaults, a clock that stands still, and always the same
/// random numbers. Disposing of it leaves nothing behind for the next test.
/// </summary>
public sealed class Installation : IDisposable
{
    private readonly ManualClock _clock = new();

    public Installation(string now = "2024-03-07 12:00")
    {
        FrameTime.Clock = _clock;
        SetNow(now);
        Device.Random = new Random(1);
        Device.Settings = new MemorySettings();
        Device.RunRecord = new MemorySettings();
        Device.Players = new MemorySettings();
        Device.Credentials = new MemoryCredentials();
        Device.System = new PlainSystem();
        Restart();
    }

    public void SetNow(string now) => _clock.SetNow(DateTime.Parse(now, CultureInfo.InvariantCulture));

    /// <summary>Ends the program and starts it again: only stored data remains.</summary>
    public void Restart() => RunningState.Forget();

    public void Dispose()
    {
        Restart();
        Device.Settings = new MemorySettings();
        Device.RunRecord = new MemorySettings();
        Device.Players = new MemorySettings();
        Device.Credentials = new MemoryCredentials();
        Device.System = new PlainSystem();
        FrameTime.Clock = new SystemClock();
    }
}
