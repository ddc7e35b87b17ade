namespace Quenta.Foundation;

/// <summary>Folders of the program's assets, and of the pictures that the web site shows.</summary>
public static class PathsInfo
{
    public const string songsListPath = "SongsList";
    public const string localizationsPath = "Localizations";
    public const string songPrehearPath = "SongPrehear";

    // The sites of the two editions; a name under .example leads nowhere until there is one.
    private const string GuitarSite = "https://guitar.quenta.example";
    private const string PianoSite = "https://piano.quenta.example";

    /// <summary>Where the terms and the privacy policy stand, with a slash at its end; none as long as there is no such site.</summary>
    public static string WebSite { get; set; } = Environment.GetEnvironmentVariable("QUENTA_WEBSITE") ?? "";

    private static bool IsPiano => GameInfo.currentInstrument == Instrument.Piano;

    public static string CurrentInstrumentFolderName() => IsPiano ? "piano" : "guitar";

    /// <summary>The folder in which an asset lies: what both instruments share lies at the root.</summary>
    public static string InstrumentStreamingAssetsPath(string path) =>
        path.Contains("common/") ? "" : CurrentInstrumentFolderName();

    public static string SongArtPath() => CurrentInstrumentFolderName() + "/SongArt";

    public static string BadgesPath() => SongArtPath() + "/badges";

    public static string LearnStaticImagesPath() => CurrentInstrumentFolderName() + "/LearnArt";

    /// <summary>Address of the badge pictures in full size.</summary>
    public static string FullSizeBadgesPath() => GuitarSite + (IsPiano ? "/piano-badges" : "/guitar-badges");

    /// <summary>Address that a shared badge links to.</summary>
    public static string ShareLinkBadgesPath() => IsPiano ? PianoSite + "/bdgp" : GuitarSite + "/bdgg";
}
