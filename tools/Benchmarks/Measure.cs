using System.Diagnostics;

namespace Quenta.Benchmarks;

/// <summary>Measures times and prints their median, because other work on the machine distorts the mean.</summary>
internal static class Measure
{
    /// <summary>Each figure only has to work, so everything is repeated as little as possible.</summary>
    public static bool IsBrief { get; set; }

    /// <summary>How often to repeat something.</summary>
    public static int Times(int usual, int briefly = 1) => IsBrief ? briefly : usual;

    /// <summary>Runs an action many times after a warm-up, and also prints how much memory one run allocates.</summary>
    public static void Run(string what, Action action, int times = 1000)
    {
        times = Times(times);
        for (var round = 0; round < Times(4); round++)
        {
            for (var i = 0; i < times / 5 + 1; i++) action();
            // Gives the compiler time to switch to its faster code.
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

    /// <summary>Prints the median of times that were measured elsewhere.</summary>
    public static void Tell(string what, double[] milliseconds, string more = "")
    {
        Array.Sort(milliseconds);
        Console.WriteLine($"  {what,-52}{milliseconds[milliseconds.Length / 2],9:0.000} ms  {more}");
    }
}
