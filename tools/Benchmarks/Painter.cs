using System.Diagnostics;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Benchmarks;

/// <summary>Takes the times of whole frames: what moves on, and the painting.</summary>
internal sealed class Painter : IDisposable
{
    /// <summary>The milliseconds a frame has, at 60 a second.</summary>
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

    /// <summary>One frame; gives its milliseconds.</summary>
    public double Paint(Action? first = null)
    {
        var start = Stopwatch.GetTimestamp();
        first?.Invoke();
        _headless.Step();
        _headless.Stage.Render(_canvas);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>A minute of frames.</summary>
    /// <param name="what">A frame of what.</param>
    /// <param name="more">What else there is to tell at the end.</param>
    /// <param name="first">Belongs to every frame.</param>
    public void PaintMinute(string what, Func<string> more, Action? first = null)
    {
        // The compiler's faster code comes in the first seconds.
        for (var i = 0; i < 600; i++) Paint(first);
        var milliseconds = new double[3000];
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
