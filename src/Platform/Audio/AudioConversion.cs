/*
 * Converts sound to 32-bit float samples with the wanted channels and rate through SDL: ToMono
 * hands a clip's samples to ToFloats, which takes raw bytes in the format that its caller
 * describes.
 */
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

public static unsafe class AudioConversion
{
    /// <summary>The samples as one channel at another rate, as note detection needs them.</summary>
    public static float[] ToMono(this AudioClip clip, int rate)
    {
        var from = AudioSystem.Floats(clip.Channels, clip.Rate);
        return ToFloats(from, MemoryMarshal.AsBytes(clip.Samples.AsSpan()), 1, rate);
    }

    internal static float[] ToFloats(SDL_AudioSpec from, ReadOnlySpan<byte> samples, int channels, int rate)
    {
        if (samples.IsEmpty) return [];
        var to = AudioSystem.Floats(channels, rate);
        byte* converted;
        int length;
        fixed (byte* start = samples)
            if (!SDL_ConvertAudioSamples(&from, start, samples.Length, &to, &converted, &length))
                throw new InvalidDataException(SDL_GetError());
        // SDL allocates this buffer and gives its length in bytes, so 400 bytes become 100 floats.
        // They are copied out before SDL_free releases it.
        var result = new Span<float>(converted, length / sizeof(float)).ToArray();
        SDL_free(converted);
        return result;
    }
}
