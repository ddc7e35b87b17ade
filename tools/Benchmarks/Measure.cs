using System.Diagnostics;

namespace Quenta.Benchmarks;

/// <summary>Takes times and prints their median, since the mean tells more of the machine's other doings.</summary>
internal static class Measure
{
    /// <summary>Runs something many times, after a warm-up; also tells what one run allocates.</summary>
    public static void Run(string what, Action action, int times = 1000)
    {
        for (var round = 0; round < 4; round++)
        {
            for (var i = 0; i < times / 5 + 1; i++) action();
            // Meanwhile the compiler swaps in its faster code.
            Thread.Sleep(100);
        }
        var milliseconds = new double[times];
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < times; i++)
        {
            var start = Stopwatch.GetTimestamp();
            action();
            milliseconds[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Tell(what, milliseconds, $"{allocated / times:N0} bytes");
    }

    /// <summary>Prints the median of times that were taken otherwise.</summary>
    public static void Tell(string what, double[] milliseconds, string more = "")
    {
        Array.Sort(milliseconds);
        Console.WriteLine($"  {what,-52}{milliseconds[milliseconds.Length / 2],9:0.000} ms  {more}");
    }
}
