/*
 * Keeps the newest 14 log lines in a queue and draws them over the bottom of the view. Initialize
 * connects Keep to both logs and restores the stored choice; outside development builds it returns
 * first, so nothing is collected or shown. Keep and Draw share the queue and hold its lock, since
 * logging threads may add a line during drawing.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Foundation;

/// <summary>Shows the newest log lines on top of the program, in development builds.</summary>
public sealed class DebugManager : Singleton<DebugManager>
{
    private const int Lines = 14;

    private readonly Queue<string> _lines = new();

    public DebugManager()
    {
        Anchor = Anchor.Fill;
        Visible = false;
    }

    public bool showsDebugConsole { get; private set; }

    public void Initialize()
    {
        if (!VadLogger.IsDevelopment) return;
        VadLogger.Logged += Keep;
        ErrorLog.Written += Keep;
        Show(VadPlayerPrefs.ShowsDebugConsole());
    }

    public void ToggleDebugConsole(bool on)
    {
        if (!VadLogger.IsDevelopment) return;
        Show(on);
        VadPlayerPrefs.SetShowDebugConsole(on);
    }

    /// <summary>
    /// Both events would otherwise keep this object alive. Removing a handler that was never added
    /// does nothing.
    /// </summary>
    protected override void OnDestroy()
    {
        VadLogger.Logged -= Keep;
        ErrorLog.Written -= Keep;
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var font = new SKFont(SKTypeface.Default, 14);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var back = new SKPaint { Color = SKColors.Black.WithAlpha(160) };
        lock (_lines)
        {
            // With 14 lines the box is 290 high, and the last baseline lies 10 above the bottom.
            var y = Size.Height - _lines.Count * 20 - 10;
            canvas.DrawRect(0, y, Size.Width, Size.Height - y, back);
            foreach (var line in _lines) canvas.DrawText(line, 10, y += 20, SKTextAlign.Left, font, paint);
        }
    }

    private void Show(bool on) => Visible = showsDebugConsole = on;

    // Lines can come from any thread.
    private void Keep(string text)
    {
        lock (_lines)
        {
            _lines.Enqueue(text.ReplaceLineEndings(" "));
            if (_lines.Count > Lines) _lines.Dequeue();
        }
    }
}
