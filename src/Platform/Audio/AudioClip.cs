namespace Quenta.Platform;

/// <summary>
/// A sound, stored as 16-bit samples: they sound the same as floats and take half the memory. A long sound is in a file, and is
/// read while it plays.
/// </summary>
public sealed class AudioClip
{
    private short[]? _held;

    /// <param name="samples">Interleaved, between -1 and 1.</param>
    public AudioClip(float[] samples, int channels = 1, int rate = 44100, string name = "") : this(samples.Length / channels, channels, rate, name) =>
        Write(samples.AsSpan(0, Frames * Channels), 0);

    /// <summary>Silence, to be filled later.</summary>
    internal AudioClip(int frames, int channels, int rate, string name, SampleFile? file = null) =>
        (Frames, Channels, Rate, Name, File) = (frames, channels, rate, name, file);

    public string Name { get; }

    /// <summary>A copy of all samples.</summary>
    public float[] Samples
    {
        get
        {
            var samples = new float[Frames * Channels];
            for (var i = 0; i < samples.Length; i++) samples[i] = Held[i] / -(float)short.MinValue;
            return samples;
        }
    }

    /// <summary>The stored samples. Asking for them loads a long sound into memory completely.</summary>
    internal short[] Held
    {
        get
        {
            if (_held is not null) return _held;
            // The device reads them in place, so they must not move.
            var held = GC.AllocateArray<short>(Frames * Channels, pinned: true);
            File?.Read(held, 0);
            return _held = held;
        }
    }

    internal SampleFile? File { get; }

    internal int Frames { get; }

    public int Channels { get; }

    public int Rate { get; }

    /// <summary>Length in seconds.</summary>
    public float Length => Frames / (float)Rate;

    /// <summary>Only the first seconds; the last quarter of them fades out.</summary>
    public AudioClip Beginning(double seconds)
    {
        var samples = Samples[..(Math.Min(Frames, (int)(seconds * Rate)) * Channels)];
        for (var i = 0; i < samples.Length; i++) samples[i] *= Math.Min(1, 4 * (samples.Length - i) / (float)samples.Length);
        return new AudioClip(samples, Channels, Rate, Name);
    }

    internal void Write(ReadOnlySpan<float> samples, int at)
    {
        Span<short> whole = File is null ? Held.AsSpan(at, samples.Length) : new short[samples.Length];
        for (var i = 0; i < whole.Length; i++) whole[i] = (short)Math.Clamp(MathF.Round(samples[i] * -short.MinValue), short.MinValue, short.MaxValue);
        File?.Write(whole, at);
    }
}
