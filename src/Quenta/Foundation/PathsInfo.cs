namespace Quenta.Foundation;

/// <summary>Folders of the program's assets, and addresses on the web site.</summary>
public static class PathsInfo
{
    public const string songsListPath = "SongsList";
    public const string localizationsPath = "Localizations";
    public const string songPrehearPath = "SongPrehear";

    static PathsInfo() => WebSite = Setting("QUENTA_WEBSITE");

    /// <summary>Where the terms, the privacy policy and the pages of shared badges stand, always with a slash at its end; none as long as there is no such site.</summary>
    public static string WebSite { get; set => field = value.Length == 0 || value.EndsWith('/') ? value : value + "/"; }

    /// <summary>What the environment says, else what was set while the program was published.</summary>
    public static string Setting(string name) => Environment.GetEnvironmentVariable(name) ?? AppContext.GetData(name) as string ?? "";

    private static bool IsPiano => GameInfo.currentInstrument == Instrument.Piano;

    public static string CurrentInstrumentFolderName() => IsPiano ? "piano" : "guitar";

    /// <summary>The folder in which an asset lies: what both instruments share lies at the root.</summary>
    public static string InstrumentStreamingAssetsPath(string path) =>
        path.Contains("common/") ? "" : CurrentInstrumentFolderName();

    /// <summary>Address that a shared badge links to.</summary>
    public static string ShareLinkBadgesPath() => WebSite + (IsPiano ? "bdgp" : "bdgg");
}
