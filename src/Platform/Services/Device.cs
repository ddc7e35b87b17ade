namespace Quenta.Platform;

/// <summary>
/// The services of the machine, each behind a small interface. The program sets the real ones at its start; until then, and in
/// tests, there are stand-ins that keep everything in memory.
/// </summary>
public static class Device
{
    public static ISettings Settings { get; set; } = new MemorySettings();

    /// <summary>
    /// The result so far of the run being played, in case the program ends before it is saved. It has its own small file, which is
    /// quick to write.
    /// </summary>
    public static ISettings RunRecord { get; set; } = new MemorySettings();

    /// <summary>Progress of players who may log in again, while another player uses the program.</summary>
    public static ISettings Players { get; set; } = new MemorySettings();

    public static ICredentials Credentials { get; set; } = new MemoryCredentials();

    public static IAudioOutput Audio { get; set; } = new SilentAudioOutput();

    public static IMicrophone Microphone { get; set; } = new NoMicrophone();

    public static IAssets Assets { get; set; } = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets"));

    public static IWeb Web { get; set; } = new NoWeb();

    public static ISystem System { get; set; } = new PlainSystem();

    /// <summary>Draws all random numbers, so that tests can repeat them. Only ids have their own, because they must always differ.</summary>
    public static Random Random { get; set; } = Random.Shared;

    /// <summary>The folder with the player's data; null if nothing can be stored, and in tests.</summary>
    public static string? Folder { get; private set; }

    /// <summary>
    /// Sets the real services. The player's data is in the user's settings folder, or in the one that the environment variable
    /// NAME_DATA names. False when another copy of the program is using that data.
    /// </summary>
    public static bool Open(string name)
    {
        // This comes first, so that any error below can be reported in the player's language.
        System = new DesktopSystem();
        // A new user has no settings folder yet. Without this option, its path would come back empty.
        var settingsFolder = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var folder = Environment.GetEnvironmentVariable(name.ToUpperInvariant() + "_DATA") is { Length: > 0 } wanted ? wanted : Path.Combine(settingsFolder, name);
        try
        {
            var settings = FileSettings.Open(folder);
            Folder = folder;
            if (settings is null) return false;
            Settings = settings;
            ErrorLog.Open(Path.Combine(folder, "logs"));
            // If this file is damaged, only that run is lost.
            RunRecord = settings.Beside("notes");
            Players = settings.Beside("players");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Settings = new MemorySettings { CanSave = false };
            ErrorLog.Write($"Nothing can be stored in {folder}, so everything is forgotten when the program ends", error);
        }
        Credentials = ProtectedCredentials.Open(name, folder);
        Web = new HttpWeb();
        Microphone = new Recorder();
        Audio = Speakers.Open() ?? Audio;
        return true;
    }

    /// <summary>Lets the services do their regular work; the window calls it once a frame.</summary>
    internal static void Step()
    {
        Audio.Step();
        System.Step();
        // Collects the recorded samples, which would pile up in the system otherwise.
        _ = Microphone.Position;
    }
}
