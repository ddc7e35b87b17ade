namespace Quenta.Platform;

/// <summary>
/// A player who starts the program while it is running wants to see its window. The second copy asks for that with a file in the
/// player's folder, and the running one deletes the file as its answer.
/// </summary>
public static class SecondStart
{
    /// <summary>The running copy may still be starting, too.</summary>
    private const double LongestWait = 5;
    private const double SecondsBetweenLooks = .25;

    private static double _nextLook;

    private static string? Request => Device.Folder is { } folder ? Path.Combine(folder, "show-window") : null;

    /// <summary>Brings the window of the running copy to the front. False if that copy ends instead, or doesn't answer.</summary>
    public static bool ShowRunningWindow(Func<bool> hasEnded)
    {
        if (Request is not { } file) return false;
        try
        {
            File.WriteAllText(file, "");
            for (var end = FrameTime.Real + LongestWait; FrameTime.Real < end; Thread.Sleep(50))
            {
                if (!File.Exists(file)) return true;
                if (hasEnded()) break;
            }
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ErrorLog.Note($"The running program can't be asked to show its window: {error.Message}");
        }
        return false;
    }

    /// <summary>True once after another copy has asked for the window.</summary>
    internal static bool WantsWindow()
    {
        if (FrameTime.Real < _nextLook || Request is not { } file) return false;
        _nextLook = FrameTime.Real + SecondsBetweenLooks;
        if (!File.Exists(file)) return false;
        try
        {
            File.Delete(file);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The other copy is still writing it.
            return false;
        }
    }
}
