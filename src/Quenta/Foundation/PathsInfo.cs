namespace Quenta.Foundation;

/// <summary>Folders of the program's assets, and addresses on the website.</summary>
public static class PathsInfo
{
    public const string songsListPath = "SongsList";
    public const string localizationsPath = "Localizations";
    public const string songPrehearPath = "SongPrehear";

    static PathsInfo() => WebSite = Setting("QUENTA_WEBSITE");

    /// <summary>
    /// The address of the site with the terms, the privacy policy and the pages of shared badges. It ends with a slash, or is empty
    /// if there is no such site.
    /// </summary>
    public static string WebSite { get; set => field = value.Length == 0 || value.EndsWith('/') ? value : value + "/"; }

    /// <summary>The value of an environment variable, or else the value that was set when the program was published.</summary>
    public static string Setting(string name) => Environment.GetEnvironmentVariable(name) ?? AppContext.GetData(name) as string ?? "";

    private static bool IsPiano => GameInfo.currentInstrument == Instrument.Piano;

    public static string CurrentInstrumentFolderName() => IsPiano ? "piano" : "guitar";

    /// <summary>The folder of an asset. Assets for both instruments are in the root folder.</summary>
    public static string InstrumentStreamingAssetsPath(string path) =>
        path.Contains("common/") ? "" : CurrentInstrumentFolderName();

    /// <summary>The address in the link of a shared badge.</summary>
    public static string ShareLinkBadgesPath() => WebSite + (IsPiano ? "bdgp" : "bdgg");
}
