/*
 * Picks a decoder by the first four bytes of the stream and puts it behind one delegate, so
 * callers pull float samples the same way from each format. Open passes the stream to OfWav, OfOgg
 * or OfMp3, which give the constructor a read function and the object to dispose. OGG and MP3 are
 * decoded as Read is called; a WAV is decoded completely in OfWav and then only copied out.
 */
using NLayer;
using NVorbis;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>Reads the samples of a sound file one after the other: OGG, MP3 or WAV, whatever its extension.</summary>
internal sealed class SoundReader : IDisposable
{
    /// <summary>
    /// Counts single samples, not frames: a stereo frame is two.
    /// </summary>
    private readonly Func<float[], int, int, int> _read;
    private readonly IDisposable _file;

    /// <summary>
    /// A frame count beyond the range of int throws here instead of wrapping around.
    /// </summary>
    private SoundReader(int channels, int rate, long frames, Func<float[], int, int, int> read, IDisposable file)
    {
        (Channels, Rate, Frames) = (channels, rate, checked((int)frames));
        (_read, _file) = (read, file);
    }

    public int Channels { get; }

    public int Rate { get; }

    public int Frames { get; }

    /// <summary>Reads the header, and closes the file in the end. Throws if it isn't a sound.</summary>
    public static SoundReader Open(Stream stream)
    {
        // The stream must be seekable, as the decoders start again at its first byte. Whatever is
        // neither RIFF nor OggS is tried as MP3. On failure no reader exists to own the stream, so
        // it is closed here.
        try
        {
            var head = new byte[4];
            stream.ReadExactly(head);
            stream.Position = 0;
            return head.AsSpan().SequenceEqual("RIFF"u8) ? OfWav(stream) : head.AsSpan().SequenceEqual("OggS"u8) ? OfOgg(stream) : OfMp3(stream);
        }
        catch
        {
            stream.Dispose();
            throw;
        }
    }

    /// <summary>Returns how many samples were read, 0 at the end.</summary>
    public int Read(float[] samples, int at, int count) => _read(samples, at, count);

    public void Dispose() => _file.Dispose();

    private static SoundReader OfOgg(Stream stream)
    {
        var ogg = new VorbisReader(stream, closeOnDispose: true);
        return new SoundReader(ogg.Channels, ogg.SampleRate, ogg.TotalSamples, ogg.ReadSamples, ogg);
    }

    private static SoundReader OfMp3(Stream stream)
    {
        var mp3 = new MpegFile(stream);
        // Length is in bytes of decoded floats: 352800 / 4 / 2 channels gives 44100 frames.
        return new SoundReader(mp3.Channels, mp3.SampleRate, mp3.Length / sizeof(float) / mp3.Channels, mp3.ReadSamples, stream);
    }

    private static unsafe SoundReader OfWav(Stream stream)
    {
        var bytes = new byte[stream.Length];
        using (stream) stream.ReadExactly(bytes);
        SDL_AudioSpec spec;
        byte* data = null;
        uint length;
        // SDL reads the array in place, so it must stay pinned until the call returns.
        fixed (byte* start = bytes)
            if (!SDL_LoadWAV_IO(SDL_IOFromConstMem((IntPtr)start, (nuint)bytes.Length), true, &spec, &data, &length))
                throw new InvalidDataException(SDL_GetError());
        var samples = AudioConversion.ToFloats(spec, new ReadOnlySpan<byte>(data, (int)length), spec.channels, spec.freq);
        // SDL allocated this buffer, so it is freed only after the conversion has read it.
        SDL_free(data);
        var next = 0;
        return new SoundReader(spec.channels, spec.freq, samples.Length / spec.channels, Read, stream);

        int Read(float[] to, int at, int count)
        {
            // With 10 samples left, a request for 4096 returns 10, and the next one 0.
            count = Math.Min(count, samples.Length - next);
            samples.AsSpan(next, count).CopyTo(to.AsSpan(at));
            next += count;
            return count;
        }
    }
}
