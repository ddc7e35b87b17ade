using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Lets the player rate the program in its store, at most once for each version.</summary>
public static class RateAppManager
{
    public static bool shouldShowRateView =>
        DeviceInfo.storeLink.Length > 0 && VadPlayerPrefs.LastShownRateAppVersion() < Version.Parse(DeviceInfo.appVersion);

    /// <summary>Opens the store's page. A developer may look at it without having it count.</summary>
    public static void ShowRateViewIfPossible(bool isDebug)
    {
        VadFirebase.LogEvent("show_rate_view_if_possible");
        if (Device.System.OpenAddress(DeviceInfo.storeLink) && !isDebug)
            VadPlayerPrefs.SetLastShownRateAppVersion(Version.Parse(DeviceInfo.appVersion));
    }
}
