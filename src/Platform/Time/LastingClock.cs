using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Quenta.Platform;

/// <summary>A clock that keeps running while the machine sleeps, and that no one can set.</summary>
internal static partial class LastingClock
{
    private const int LinuxBootTime = 7;
    private const int MacMonotonic = 6;

    /// <summary>Stopwatch counts the time asleep only on Windows.</summary>
    public static double Seconds
    {
        get
        {
            if (OperatingSystem.IsWindows() || clock_gettime(OperatingSystem.IsMacOS() ? MacMonotonic : LinuxBootTime, out var time) != 0)
                return Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
            return time.Seconds + time.Nanoseconds * 1e-9;
        }
    }

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out Moment time);

    private readonly struct Moment
    {
        public readonly nint Seconds;
        public readonly nint Nanoseconds;
    }
}
