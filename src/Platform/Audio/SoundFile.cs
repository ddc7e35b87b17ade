using NLayer;
using NVorbis;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>A sound file being decoded: OGG, MP3 or WAV, whatever its name says.</summary>
internal sealed class SoundFile : IDisposable
{
    private readonly Func<float[], int, int, int> _read;
    private readonly IDisposable _file;
    private int _done;

    private SoundFile(string name, int channels, int rate, long frames, Func<float[], int, int, int> read, IDisposable file)
    {
        Clip = new AudioClip(checked((int)frames), channels, rate, name);
        _read = read;
        _file = file;
    }

    /// <summary>As long as the whole sound; silent where it isn't decoded yet.</summary>
    public AudioClip Clip { get; }

    /// <summary>Reads the head of a file, which it closes in the end. Throws when it is no sound.</summary>
    public static SoundFile Open(Stream stream, string name)
    {
        try
        {
            return Read(stream, name);
        }
        catch
        {
            stream.Dispose();
            throw;
        }
    }

    private static SoundFile Read(Stream stream, string name)
    {
        var head = new byte[4];
        stream.ReadExactly(head);
        stream.Position = 0;
        if (head.AsSpan().SequenceEqual("RIFF"u8)) return OpenWav(stream, name);
        if (head.AsSpan().SequenceEqual("OggS"u8))
        {
            var ogg = new VorbisReader(stream, closeOnDispose: true);
            return new SoundFile(name, ogg.Channels, ogg.SampleRate, ogg.TotalSamples, ogg.ReadSamples, ogg);
        }
        var mp3 = new MpegFile(stream);
        return new SoundFile(name, mp3.Channels, mp3.SampleRate, mp3.Length / sizeof(float) / mp3.Channels, mp3.ReadSamples, stream);
    }

    /// <summary>Decodes on; true when all is done.</summary>
    public bool Decode(double seconds = double.PositiveInfinity)
    {
        var samples = Clip.Samples;
        var end = (int)Math.Min(samples.Length, _done + seconds * Clip.Rate * Clip.Channels);
        while (_done < end)
        {
            var count = _read(samples, _done, Math.Min(end - _done, 1 << 15));
            if (count <= 0) return true;
            _done += count;
        }
        return _done == samples.Length;
    }

    public void Dispose() => _file.Dispose();

    private static unsafe SoundFile OpenWav(Stream stream, string name)
    {
        var bytes = new byte[stream.Length];
        using (stream) stream.ReadExactly(bytes);
        SDL_AudioSpec spec;
        byte* data = null;
        uint length;
        fixed (byte* start = bytes)
            if (!SDL_LoadWAV_IO(SDL_IOFromConstMem((IntPtr)start, (nuint)bytes.Length), true, &spec, &data, &length))
                throw new InvalidDataException(SDL_GetError());
        var samples = AudioConversion.ToFloats(spec, new ReadOnlySpan<byte>(data, (int)length), spec.channels, spec.freq);
        SDL_free(data);
        return new SoundFile(name, spec.channels, spec.freq, samples.Length / spec.channels, (to, at, count) =>
        {
            samples.AsSpan(at, count).CopyTo(to.AsSpan(at));
            return count;
        }, stream);
    }
}
