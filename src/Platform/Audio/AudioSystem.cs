using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>The system's sound, shared by loudspeakers and microphones.</summary>
internal static class AudioSystem
{
    private static readonly Lazy<bool> Started = new(() =>
    {
        // A buffer of about a hundredth of a second, so that sounds follow at once and are heard at once.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "512"u8);
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    });

    /// <summary>False where there is no sound at all.</summary>
    public static bool IsThere => Started.Value;

    /// <summary>The form of all samples here.</summary>
    public static SDL_AudioSpec Floats(int channels, int rate) => new() { format = SDL_AUDIO_F32, channels = channels, freq = rate };
}
