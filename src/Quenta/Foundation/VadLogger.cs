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

    public static void Log(string message, View? context = null) => Write(Console.Out, "", message, context);

    public static void LogWarning(string message, View? context = null) => Write(Console.Out, "Warning: ", message, context);

    public static void LogError(string message, View? context = null)
    {
        if (loggingEnabled) ErrorLog.Write(Line("", message, context));
    }

    public static void LogException(Exception exception, View? context = null) => LogError(exception.ToString(), context);

    private static void Write(TextWriter to, string level, string message, View? context)
    {
        if (!loggingEnabled) return;
        var line = Line(level, message, context);
        to.WriteLine(line);
        Logged?.Invoke(line);
    }

    private static string Line(string level, string message, View? context)
    {
        var time = enableTimestamp ? $"[{FrameTime.WallClock:hh:mm:ss.fff}] " : "";
        return context is null ? time + level + message : $"{time}{level}{message} ({context.Name})";
    }
}
