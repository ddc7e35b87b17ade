using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>What is set up once when the program starts, whatever scene comes first.</summary>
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

    // One that fails must not keep the next from its turn.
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
