using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Facts about the machine and the program.</summary>
public static class DeviceInfo
{
    /// <summary>Three numbers, as in "1.0.0".</summary>
    public static string appVersion { get; } = typeof(DeviceInfo).Assembly.GetName().Version?.ToString(3) ?? "1.0.0";

    /// <summary>The program's page in a store; empty as long as it is in none.</summary>
    public static string storeLink { get; set; } = "";

    public static string deviceModel => Device.System.Model;
}
