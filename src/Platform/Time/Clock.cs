namespace Quenta.Platform;

/// <summary>The only source of time. The program uses the machine's clock, tests use a <see cref="ManualClock"/>.</summary>
public abstract class Clock
{
    /// <summary>Real seconds since the program started, including time when the window is minimized.</summary>
    public abstract double Seconds { get; }

    /// <summary>Local date and time of day.</summary>
    public abstract DateTime Now { get; }
}

public sealed class SystemClock : Clock
{
    private readonly long _start = System.Diagnostics.Stopwatch.GetTimestamp();

    public override double Seconds => System.Diagnostics.Stopwatch.GetElapsedTime(_start).TotalSeconds;

    public override DateTime Now => DateTime.Now;
}

/// <summary>A clock that moves only when told.</summary>
public sealed class ManualClock(DateTime? start = null) : Clock
{
    private readonly DateTime _start = start ?? new DateTime(2026, 3, 2, 12, 0, 0);
    private double _seconds;
    private TimeSpan _shift;

    public override double Seconds => _seconds;

    public override DateTime Now => _start + TimeSpan.FromSeconds(_seconds) + _shift;

    public void Advance(double seconds) => _seconds += seconds;

    /// <summary>Sets the calendar without moving <see cref="Seconds"/>.</summary>
    public void SetNow(DateTime now) => _shift = now - _start - TimeSpan.FromSeconds(_seconds);
}
