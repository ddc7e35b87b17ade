using Microsoft.Win32.SafeHandles;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>The system's sound, shared by loudspeakers and microphones.</summary>
internal static unsafe class AudioSystem
{
    public const int UsualFrames = 512;

    private const string Pulse = "pulseaudio";
    private const string Alsa = "alsa";
    private const string Silence = "dummy";

    /// <summary>How the names of the devices begin that ALSA has from the sound server; the others are the hardware behind it.</summary>
    private const string OfServer = "ALSA default";

    private static bool? _isThere;
    private static string _driver = "";
    private static bool _isAlsaForPulse;
    private static PulseMicrophones? _microphones;
    private static bool _mayTryAlsa;
    private static SafeFileHandle? _settings;

    /// <summary>The sound starts anew: whoever has opened a device has to close it.</summary>
    public static event Action? Ending;

    /// <summary>False where there is no sound at all.</summary>
    public static bool IsThere => _isThere ??= Start();

    /// <summary>The sound server of a Linux machine has gone and taken all devices along, which only come back when they are asked for anew.</summary>
    public static bool ShouldRestart =>
        HasServer && !Devices(recording: false).Exists(static device => device.Name == SDL_GetAudioDeviceName(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK));

    private static bool HasServer => _isAlsaForPulse || _driver is Pulse or "pipewire";

    /// <summary>Until the sound server is back, silence is played, so that nothing waits for the end of a sound.</summary>
    public static void Restart()
    {
        Ending?.Invoke();
        _microphones?.Dispose();
        _microphones = null;
        if (!Switch(_driver) || !Opens()) Switch(Silence);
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
    /// Call it before a device is opened: a buffer of about a hundredth of a second lets sounds follow, and be heard, at once.
    /// With one so small PulseAudio would hand over only a part of what is recorded.
    /// </summary>
    public static void ChooseBuffer(int framesOfPulseAudio, int frames = UsualFrames) =>
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{(SDL_GetCurrentAudioDriver() == Pulse ? framesOfPulseAudio : frames)}");

    /// <summary>The form of all samples here.</summary>
    public static SDL_AudioSpec Floats(int channels, int rate) => new() { format = SDL_AUDIO_F32, channels = channels, freq = rate };

    private static bool Start()
    {
        if (OperatingSystem.IsLinux()) ShareNoMemory();
        // Somebody has chosen.
        _mayTryAlsa = SDL_GetHint(SDL_HINT_AUDIO_DRIVER) is null;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return false;
        _driver = SDL_GetCurrentAudioDriver() ?? "";
        _isThere = true;
        PreferAlsa();
        return true;
    }

    /// <summary>
    /// Asked directly, PulseAudio hands over only half of what is recorded while another program plays or records; and on a busy
    /// machine a thread that watches for new devices, the least important of all, holds up the sound time and again. By way of ALSA
    /// the same server has neither fault.
    /// </summary>
    private static void PreferAlsa()
    {
        if (_mayTryAlsa && _driver == Pulse)
        {
            _mayTryAlsa = false;
            SDL_SetHint(SDL_HINT_AUDIO_ALSA_DEFAULT_DEVICE, "pulse");
            _isAlsaForPulse = Switch(Alsa) && Opens();
            if (_isAlsaForPulse) _driver = Alsa;
            else Switch(Pulse);
        }
        if (_isAlsaForPulse) _microphones = new PulseMicrophones();
    }

    /// <summary>When the server goes while it shares memory with a program that records, PulseAudio's library waits forever.</summary>
    private static void ShareNoMemory()
    {
        const string variable = "PULSE_CLIENTCONFIG";
        if (Environment.GetEnvironmentVariable(variable) is not null) return;
        string[] places = [Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData), "pulse/client.conf"), "/etc/pulse/client.conf"];
        try
        {
            var path = Path.GetTempFileName();
            File.WriteAllText(path, (places.FirstOrDefault(File.Exists) is { } known ? $".include {known}\n" : "") + "enable-shm = no\n");
            // It stays readable by this number alone, until the program ends.
            _settings = File.OpenHandle(path);
            File.Delete(path);
            SDL_setenv_unsafe(variable, $"/proc/self/fd/{_settings.DangerousGetHandle()}", 1);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            ErrorLog.Write("Quenta has to be started anew when the sound server was", error);
        }
    }

    /// <summary>Always says which driver: while its server is away the next best one would take the hardware itself.</summary>
    private static bool Switch(string driver)
    {
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, driver, SDL_HintPriority.SDL_HINT_OVERRIDE);
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) && SDL_GetCurrentAudioDriver() == driver;
    }

    private static bool Opens()
    {
        var device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device != 0) SDL_CloseAudioDevice(device);
        return device != 0;
    }
}
