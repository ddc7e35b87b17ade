namespace Quenta.Platform;

/// <summary>
/// The services of the machine, each behind a narrow interface. The program's start puts the real ones here;
/// until then, and in tests, stand-ins serve that keep everything in memory.
/// </summary>
public static class Device
{
    public static ISettings Settings { get; set; } = new MemorySettings();

    /// <summary>What the run that is being played would bring, in case the program ends now: a file of its own, which is soon written.</summary>
    public static ISettings RunRecord { get; set; } = new MemorySettings();

    /// <summary>What players have left here who will be back, while somebody else plays.</summary>
    public static ISettings Players { get; set; } = new MemorySettings();

    public static ICredentials Credentials { get; set; } = new MemoryCredentials();

    public static IAudioOutput Audio { get; set; } = new SilentAudioOutput();

    public static IMicrophone Microphone { get; set; } = new NoMicrophone();

    public static IAssets Assets { get; set; } = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets"));

    public static IWeb Web { get; set; } = new NoWeb();

    public static ISystem System { get; set; } = new PlainSystem();

    /// <summary>Where the player's data lies; null when nothing can be stored, and in tests.</summary>
    public static string? Folder { get; private set; }

    /// <summary>
    /// Puts the real services in place. The player's data lies in the user's settings folder, or where the environment
    /// variable NAME_DATA says. False when another copy of the program is using that data.
    /// </summary>
    public static bool Open(string name)
    {
        // First, so that whatever hinders the rest can be told in the player's language.
        System = new DesktopSystem();
        // A new user has no settings folder yet; one that must exist would come back empty.
        var settingsFolder = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var folder = Environment.GetEnvironmentVariable(name.ToUpperInvariant() + "_DATA") is { Length: > 0 } wanted ? wanted : Path.Combine(settingsFolder, name);
        try
        {
            if (FileSettings.Open(folder) is not { } settings) return false;
            Settings = settings;
            Folder = folder;
            ErrorLog.Open(Path.Combine(folder, "logs"));
            // A damaged one costs that run alone.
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

    /// <summary>Lets the services do what is due; the window calls it once a frame.</summary>
    internal static void Step()
    {
        Audio.Step();
        System.Step();
        // Takes in what was recorded, or it would pile up in the system while nobody listens.
        _ = Microphone.Position;
    }
}
