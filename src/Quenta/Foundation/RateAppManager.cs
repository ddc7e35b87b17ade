using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Lets the player rate the program in its store.</summary>
public static class RateAppManager
{
    public static void ShowRateViewIfPossible()
    {
        VadFirebase.LogEvent("show_rate_view_if_possible");
        Device.System.OpenAddress(DeviceInfo.storeLink);
    }
}
