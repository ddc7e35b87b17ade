namespace Quenta.Platform;

/// <summary>A sound file being decoded into a clip.</summary>
internal sealed class SoundFile(SoundReader reader, string name, bool isHeld = true) : IDisposable
{
    private const int Portion = 1 << 15;

    private readonly float[] _portion = new float[Portion];
    private int _done;

    /// <summary>As long as the whole sound; the part not decoded yet is silent.</summary>
    public AudioClip Clip { get; } = new(reader.Frames, reader.Channels, reader.Rate, name, isHeld ? null : new SampleFile());

    /// <summary>Reads the header, and closes the file in the end. Throws if it isn't a sound.</summary>
    public static SoundFile Open(Stream stream, string name) => new(SoundReader.Open(stream), name);

    /// <summary>Decodes the next part; true when everything is done.</summary>
    public bool Decode(double seconds = double.PositiveInfinity)
    {
        var length = Clip.Frames * Clip.Channels;
        var end = (int)Math.Min(length, _done + seconds * Clip.Rate * Clip.Channels);
        while (_done < end)
        {
            var count = reader.Read(_portion, 0, Math.Min(end - _done, Portion));
            if (count <= 0) return true;
            Clip.Write(_portion.AsSpan(0, count), _done);
            _done += count;
        }
        return _done == length;
    }

    public void Dispose() => reader.Dispose();
}
