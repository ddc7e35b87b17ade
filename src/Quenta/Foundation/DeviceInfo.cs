using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Information about the machine and the program.</summary>
public static class DeviceInfo
{
    /// <summary>Three numbers, such as "1.0.0".</summary>
    public static string appVersion { get; } = typeof(DeviceInfo).Assembly.GetName().Version?.ToString(3) ?? "1.0.0";

    /// <summary>The program's page in a store; empty if there is none.</summary>
    public static string storeLink { get; set; } = "";

    public static string deviceModel => Device.System.Model;
}
