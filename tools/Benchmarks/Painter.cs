using System.Diagnostics;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Benchmarks;

/// <summary>Measures whole frames, both updating and painting.</summary>
internal sealed class Painter : IDisposable
{
    /// <summary>The time for a frame at 60 a second, in milliseconds.</summary>
    public const double Frame = 1000 / 60.0;

    private readonly Headless _headless;
    private readonly SKBitmap _bitmap;
    private readonly SKCanvas _canvas;

    public Painter(Headless headless)
    {
        _headless = headless;
        _bitmap = new SKBitmap(new SKImageInfo(headless.Width, headless.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        _canvas = new SKCanvas(_bitmap);
    }

    /// <summary>Runs one frame, and returns its milliseconds.</summary>
    public double Paint(Action? first = null)
    {
        var start = Stopwatch.GetTimestamp();
        first?.Invoke();
        _headless.Step();
        _headless.Stage.Render(_canvas);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Measures one minute of frames, or a few seconds if it is brief.</summary>
    /// <param name="what">The name of the measured view.</param>
    /// <param name="more">Text to add to the result.</param>
    /// <param name="first">An action to run in every frame.</param>
    public void PaintMinute(string what, Func<string> more, Action? first = null)
    {
        // The compiler's faster code arrives in the first seconds.
        for (var i = 0; i < Measure.Times(600); i++) Paint(first);
        var milliseconds = new double[Measure.Times(3000, briefly: 900)];
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < milliseconds.Length; i++) milliseconds[i] = Paint(first);
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Measure.Tell(what, milliseconds, $"{allocated / milliseconds.Length} bytes, {Dropped(milliseconds)}, {more()}");
    }

    public static string Dropped(IReadOnlyCollection<double> milliseconds) =>
        $"longest {milliseconds.Max():0.0} ms, {milliseconds.Count(time => time > Frame)} of {milliseconds.Count:N0} dropped";

    public void Dispose()
    {
        _canvas.Dispose();
        _bitmap.Dispose();
    }
}
