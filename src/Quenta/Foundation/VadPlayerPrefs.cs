using System.Globalization;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// Everything the program remembers. Players' data is stored under these keys, so never change their spelling. Flags are stored as
/// "True" or "False", bits as 1 or 0, and neither can be read as the other.
/// </summary>
public static partial class VadPlayerPrefs
{
    private static readonly Version NoVersion = new(0, 0, 0);

    private static bool Flag(string key, bool fallback = false) =>
        bool.TryParse(Device.Settings.GetString(key), out var value) ? value : fallback;

    private static void SetFlag(string key, bool value) => Device.Settings.SetString(key, value ? "True" : "False");

    private static bool Bit(string key) => Device.Settings.GetInt(key) == 1;

    private static void SetBit(string key, bool value) => Device.Settings.SetInt(key, value ? 1 : 0);

    private static int Number(string key, int fallback) =>
        int.TryParse(Device.Settings.GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    private static void SetNumber(string key, int value) =>
        Device.Settings.SetString(key, value.ToString(CultureInfo.InvariantCulture));

    private static Version VersionAt(string key) =>
        Version.TryParse(Device.Settings.GetString(key), out var version) ? version : NoVersion;

    /// <summary>The key of a flag that applies to one day.</summary>
    private static string Today(string key) => key + VadDate.Now().DateString();
}
