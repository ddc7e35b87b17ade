using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Setup that runs once when the program starts, whatever the first scene is.</summary>
public static class VadStartupConfig
{
    private static bool _hasInitialized;

    public static void OnRuntimeMethodLoad()
    {
        if (_hasInitialized) return;
        _hasInitialized = true;
        Step("The debug console", DebugManager.Instance.Initialize);
        if (Device.Folder is { } folder) Step("The statistics", () => VadFirebase.UseFiles(folder));
        Step("The reminders", NotificationsManager.Instance.Initialize);
    }

    // A failing step must not prevent the next one.
    private static void Step(string what, Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            ErrorLog.Write($"{what} could not be set up", error);
        }
    }
}
