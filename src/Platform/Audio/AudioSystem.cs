using Microsoft.Win32.SafeHandles;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>The system's audio, shared by loudspeakers and microphones.</summary>
internal static unsafe class AudioSystem
{
    public const int UsualFrames = 512;

    private const string Pulse = "pulseaudio";
    private const string Alsa = "alsa";
    private const string Silence = "dummy";

    /// <summary>ALSA devices whose names begin like this go through the sound server; the others are its hardware.</summary>
    private const string OfServer = "ALSA default";

    private static bool? _isThere;
    private static string _driver = "";
    private static bool _isAlsaForPulse;
    private static PulseMicrophones? _microphones;
    private static bool _mayTryAlsa;
    private static SafeFileHandle? _settings;

    /// <summary>Audio is about to restart: close all open devices.</summary>
    public static event Action? Ending;

    /// <summary>False if the machine has no audio.</summary>
    public static bool IsThere => _isThere ??= Start();

    /// <summary>The sound server of a Linux machine has stopped, which closed all devices. They return only after a restart.</summary>
    public static bool ShouldRestart =>
        HasServer && !Devices(recording: false).Exists(static device => device.Name == SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK));

    /// <summary>
    /// SDL takes only one block from PulseAudio each time it is woken. While another program records, too, the blocks are smaller and more
    /// of them arrive at once, so the recording comes later and later. No size of the buffer prevents that.
    /// </summary>
    public static bool FallsBehind => _driver == Pulse;

    /// <summary>Without a sound server, ALSA lists its default device even on a machine that has none.</summary>
    public static bool MayBeMissing(string device) => _driver == Alsa && !_isAlsaForPulse && device.StartsWith(OfServer, StringComparison.Ordinal);

    private static bool HasServer => _isAlsaForPulse || _driver is Pulse or "pipewire";

    /// <summary>Uses a silent device until the sound server is back, so that nothing waits for the end of a sound.</summary>
    public static void Restart()
    {
        Ending?.Invoke();
        _microphones?.Dispose();
        _microphones = null;
        if (!Switch(_driver) || !Opens(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK)) Switch(Silence);
        else PreferAlsa();
    }

    public static List<(SDL_AudioDeviceID Id, string Name)> Devices(bool recording)
    {
        var devices = new List<(SDL_AudioDeviceID, string)>();
        if (!IsThere || SDL_GetCurrentAudioDriver() != _driver) return devices;
        if (recording && _microphones is { AreThere: false }) return devices;
        using var ids = recording ? SDL_GetAudioRecordingDevices() : SDL_GetAudioPlaybackDevices();
        if (ids is null) return devices;
        foreach (var id in ids)
            if (SDL_GetAudioDeviceName(id) is { } name && (!_isAlsaForPulse || name.StartsWith(OfServer, StringComparison.Ordinal)))
                devices.Add((id, name));
        return devices;
    }

    /// <summary>
    /// Call this before opening a device. A buffer of about a hundredth of a second plays and records sounds without a noticeable
    /// delay. PulseAudio needs a larger one: otherwise it loses part of the recording.
    /// </summary>
    public static void ChooseBuffer(int framesOfPulseAudio, int frames = UsualFrames) =>
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{(SDL_GetCurrentAudioDriver() == Pulse ? framesOfPulseAudio : frames)}");

    public static bool Opens(SDL_AudioDeviceID id)
    {
        var device = SDL_OpenAudioDevice(id, null);
        if (device != 0) SDL_CloseAudioDevice(device);
        return device != 0;
    }

    /// <summary>The sample format used here.</summary>
    public static SDL_AudioSpec Floats(int channels, int rate) => new() { format = SDL_AUDIO_F32, channels = channels, freq = rate };

    private static bool Start()
    {
        if (OperatingSystem.IsLinux()) ShareNoMemory();
        // The user has chosen a driver.
        _mayTryAlsa = SDL_GetHint(SDL_HINT_AUDIO_DRIVER) is null;
        var starts = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        _driver = SDL_GetCurrentAudioDriver() ?? "";
        if (OperatingSystem.IsLinux() && _mayTryAlsa && !HasServer && !Opens(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK) && !Opens(SDL_AUDIO_DEVICE_DEFAULT_RECORDING))
        {
            // When a session has just begun, its sound server may start later than the program.
            _driver = Pulse;
            return Switch(Silence);
        }
        if (starts) PreferAlsa();
        return starts;
    }

    /// <summary>
    /// Used directly, PulseAudio delivers only half of a recording while another program plays or records, and on a busy machine
    /// its low-priority thread that watches for new devices delays the sound. Through ALSA, the same server has neither problem.
    /// </summary>
    private static void PreferAlsa()
    {
        if (_mayTryAlsa && _driver == Pulse)
        {
            _mayTryAlsa = false;
            SDL_SetHint(SDL_HINT_AUDIO_ALSA_DEFAULT_DEVICE, "pulse");
            _isAlsaForPulse = Switch(Alsa) && Opens(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK);
            if (_isAlsaForPulse) _driver = Alsa;
            else Switch(Pulse);
        }
        if (_isAlsaForPulse) _microphones = new PulseMicrophones();
    }

    /// <summary>If the server stops while a recording program shares memory with it, PulseAudio's library hangs.</summary>
    private static void ShareNoMemory()
    {
        const string variable = "PULSE_CLIENTCONFIG";
        if (Environment.GetEnvironmentVariable(variable) is not null) return;
        string[] places = [Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData), "pulse/client.conf"), "/etc/pulse/client.conf"];
        try
        {
            var path = Path.GetTempFileName();
            File.WriteAllText(path, (places.FirstOrDefault(File.Exists) is { } known ? $".include {known}\n" : "") + "enable-shm = no\n");
            // The deleted file stays readable through this handle until the program ends.
            _settings = File.OpenHandle(path);
            File.Delete(path);
            SDL_setenv_unsafe(variable, $"/proc/self/fd/{_settings.DangerousGetHandle()}", 1);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ErrorLog.Write("Quenta has to be started anew when the sound server was", error);
        }
    }

    /// <summary>Always names the driver: while its server is down, the next one in line would take over the hardware.</summary>
    private static bool Switch(string driver)
    {
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, driver, SDL_HintPriority.SDL_HINT_OVERRIDE);
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && SDL_GetCurrentAudioDriver() == driver;
    }
}
