namespace Quenta.Platform;

/// <summary>
/// The services of the machine, each behind a narrow interface. The program's start puts the real ones here;
/// until then, and in tests, stand-ins serve that keep everything in memory.
/// </summary>
public static class Device
{
    public static ISettings Settings { get; set; } = new MemorySettings();

    public static ICredentials Credentials { get; set; } = new MemoryCredentials();

    public static IAudioOutput Audio { get; set; } = new SilentAudioOutput();

    public static IMicrophone Microphone { get; set; } = new NoMicrophone();

    public static IAssets Assets { get; set; } = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets"));

    public static IWeb Web { get; set; } = new NoWeb();

    public static ISystem System { get; set; } = new PlainSystem();
}
