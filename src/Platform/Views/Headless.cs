using SkiaSharp;

namespace Quenta.Platform;

/// <summary>A stage without a window, with a clock that moves only when told, for tests and for pictures of views.</summary>
public sealed class Headless : IDisposable
{
    private const int LongestWait = 60_000;

    public Headless(int width = 1280, int height = 720)
    {
        Reset();
        Clock = new ManualClock();
        FrameTime.Clock = Clock;
        Sounds.Loads ??= [];
        Width = width;
        Height = height;
        Stage = new Stage();
        Stage.Resize(width, height);
    }

    public int Width { get; }

    public int Height { get; }

    public ManualClock Clock { get; }

    public Stage Stage { get; }

    /// <summary>Runs frames for this many seconds. Without <paramref name="awaitsThreads"/>, routines that wait for other threads go on waiting.</summary>
    public void Run(double seconds, double frame = 1 / 60.0, bool awaitsThreads = true)
    {
        for (var count = (int)Math.Ceiling(seconds / frame - 1e-6); count > 0; count--) Step(frame, awaitsThreads);
    }

    /// <summary>Runs frames until the condition is true; false if that takes too long.</summary>
    public bool RunUntil(Func<bool> condition, double longest = 10, double frame = 1 / 60.0)
    {
        for (var count = (int)Math.Ceiling(longest / frame); count > 0 && !condition(); count--) Step(frame);
        return condition();
    }

    public void Step(double seconds = 1 / 60.0, bool awaitsThreads = true)
    {
        // Otherwise this clock would run ahead of a busy machine that is still reading a file.
        if (awaitsThreads) AwaitThreads();
        Clock.Advance(seconds);
        Stage.Frame(seconds);
    }

    /// <summary>Clicks in the middle of a view with this name or text.</summary>
    public void Click(string words)
    {
        var view = Stage.FindWords(words) ?? throw new ArgumentException($"There is no \"{words}\" to click on");
        var middle = view.MiddleOnStage;
        Stage.Input.Down(middle);
        Stage.Input.Up(middle);
    }

    public void Press(Key key) => Stage.Input.Press(new KeyPress(key));

    public SKBitmap Render()
    {
        var bitmap = new SKBitmap(Width, Height);
        using var canvas = new SKCanvas(bitmap);
        Stage.Render(canvas);
        canvas.Flush();
        return bitmap;
    }

    public void Save(string path)
    {
        using var bitmap = Render();
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    public void Dispose()
    {
        Stage.Destroy();
        Reset();
    }

    private static void AwaitThreads()
    {
        while (Sounds.Loads!.TryDequeue(out var load)) load.Wait(LongestWait);
        FrameTasks.AwaitThreads(LongestWait);
    }

    private static void Reset()
    {
        FrameTime.Reset();
        FrameTasks.Reset();
        Tween.Reset();
        Scenes.Reset();
    }
}
