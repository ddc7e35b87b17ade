using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>The system's sound, shared by loudspeakers and microphones.</summary>
internal static class AudioSystem
{
    private static readonly Lazy<bool> Started = new(() => SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO));

    /// <summary>False where there is no sound at all.</summary>
    public static bool IsThere => Started.Value;

    /// <summary>
    /// Call it before a device is opened: a buffer of about a hundredth of a second lets sounds follow, and be heard, at once.
    /// With one so small PulseAudio would hand over only a part of what is recorded.
    /// </summary>
    public static void ChooseBuffer(int framesOfPulseAudio) =>
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, $"{(SDL_GetCurrentAudioDriver() == "pulseaudio" ? framesOfPulseAudio : 512)}");

    /// <summary>The form of all samples here.</summary>
    public static SDL_AudioSpec Floats(int channels, int rate) => new() { format = SDL_AUDIO_F32, channels = channels, freq = rate };
}
