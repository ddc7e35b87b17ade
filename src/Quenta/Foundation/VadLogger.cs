using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// Messages for developers; silent in release builds. Log errors that players should be able to report with <see cref="ErrorLog"/>.
/// </summary>
public static class VadLogger
{
    /// <summary>True in development builds, unless a test changes it.</summary>
    internal static bool IsDevelopment =
#if DEBUG
        true;
#else
        false;
#endif

    public static bool loggingEnabled = IsDevelopment;
    public static bool enableTimestamp;

    /// <summary>Receives every logged line.</summary>
    public static event Action<string>? Logged;

    public static void Log(string message) => Write(Console.Out, "", message);

    public static void LogWarning(string message) => Write(Console.Out, "Warning: ", message);

    public static void LogError(string message)
    {
        if (loggingEnabled) ErrorLog.Write(Line("", message));
    }

    public static void LogException(Exception exception) => LogError(exception.ToString());

    private static void Write(TextWriter to, string level, string message)
    {
        if (!loggingEnabled) return;
        var line = Line(level, message);
        to.WriteLine(line);
        Logged?.Invoke(line);
    }

    private static string Line(string level, string message) =>
        (enableTimestamp ? $"[{FrameTime.WallClock:hh:mm:ss.fff}] " : "") + level + message;
}
