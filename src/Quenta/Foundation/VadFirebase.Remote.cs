using System.Globalization;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Values set on the website: required updates, films about pieces, and the delays of known device models.</summary>
public static partial class VadFirebase
{
    /// <summary>Added to delays that were measured without the output delay of the loudspeaker.</summary>
    private const float OutputDelay = 0.025f;

    /// <summary>Raised after the values were read.</summary>
    public static event Action? UpdateVersionLoaded;

    /// <summary>Returns the values by name; null if there are none yet.</summary>
    public static Func<IReadOnlyDictionary<string, string>?>? RemoteValues { get; set; }

    /// <summary>Looks for newer values on another thread; true if there are any.</summary>
    private static Func<Task<bool>>? RefreshValues { get; set; }

    /// <summary>Versions older than this no longer work.</summary>
    public static Version? forceUpdateAppVersion { get; private set; }

    /// <summary>The program recommends an update to versions older than this.</summary>
    public static Version? updateAppVersion { get; private set; }

    /// <summary>Where to get the new version; empty if there is none.</summary>
    public static string updateAppUrl { get; private set; } = "";

    /// <summary>
    /// Reads the values, and reads them again if there are newer ones. Without force, it does nothing until the program has
    /// started.
    /// </summary>
    public static void FetchAsync(bool force)
    {
        if (!force && !isReady) return;
        ReadValues();
        if (RefreshValues is not { } refresh) return;
        var stage = Stage.Current;
        Task.Run(async () =>
        {
            if (await refresh()) stage.Post(ReadValues);
        });
    }

    public static bool NeedForceUpdate() => IsOlderThan(forceUpdateAppVersion);

    public static bool NeedAppUpdate() => IsOlderThan(updateAppVersion);

    private static void ReadValues()
    {
        try
        {
            if (RemoteValues?.Invoke() is not { } values) return;
            Read(Value);
            UpdateVersionLoaded?.Invoke();
            // A mistake in this long list must not affect the other values.
            ReadFilms(Record<AnnotationLinks>(Value("annotation_links")));

            string Value(string key) => values.GetValueOrDefault(key) ?? "";
        }
        catch (Exception error)
        {
            ErrorLog.Write("The remote values could not be read to their end", error);
        }
    }

    // A version without a third number is lower than the same one with it.
    private static bool IsOlderThan(Version? version) =>
        version is not null && updateAppUrl.Length > 0 && Version.Parse(DeviceInfo.appVersion) < version;

    private static void Read(Func<string, string> value)
    {
        var hard = value("quenta_android_hard_update_min_version");
        var soft = value("quenta_android_soft_update_min_version");
        var page = value("quenta_android_app_update_link");
        updateAppUrl = WebAddress.IsSafe(page) ? page : "";
        if (hard.Length > 0) forceUpdateAppVersion = Version.Parse(hard);
        if (soft.Length > 0) updateAppVersion = Version.Parse(soft);

        var delay = DelayIn(value("io_delay")) ?? DelayIn(value("detection_delay")) + OutputDelay;
        if (delay is not null) GameInfo.SetLocalDetectionDelay(delay.Value);
        if (!GameInfo.isVirtualInstrument) VadPlayerPrefs.JoinAbGroup();
    }

    /// <summary>The known delay of this device model, in seconds.</summary>
    private static float? DelayIn(string text) =>
        Record<DetectionInfo>(text).DetectionDelays.Find(delay => delay.dmdl == DeviceInfo.deviceModel) is { } known
            ? int.Parse(known.qt50, CultureInfo.InvariantCulture) / 1000f
            : null;

    private static T Record<T>(string text) where T : new() => text.Length == 0 ? new T() : StoredJson.Read<T>(text) ?? new T();
}
