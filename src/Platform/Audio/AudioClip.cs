namespace Quenta.Platform;

/// <summary>A sound: interleaved samples between -1 and 1. Those of a long one lie in a file, and are read while it plays.</summary>
public sealed class AudioClip
{
    private float[]? _samples;

    public AudioClip(float[] samples, int channels = 1, int rate = 44100, string name = "")
        : this(samples.Length / channels, channels, rate, name) => samples.AsSpan(0, Samples.Length).CopyTo(Samples);

    /// <summary>Silence, to be filled.</summary>
    internal AudioClip(int frames, int channels, int rate, string name, SampleFile? file = null) =>
        (Frames, Channels, Rate, Name, File) = (frames, channels, rate, name, file);

    public string Name { get; }

    /// <summary>All of them. Whoever asks a long sound for them has it whole in memory.</summary>
    public float[] Samples
    {
        get
        {
            if (_samples is not null) return _samples;
            // The device reads them where they lie, so they must not move.
            _samples = GC.AllocateArray<float>(Frames * Channels, pinned: true);
            File?.Read(_samples, 0);
            return _samples;
        }
    }

    internal SampleFile? File { get; }

    internal int Frames { get; }

    public int Channels { get; }

    public int Rate { get; }

    /// <summary>Length in seconds.</summary>
    public float Length => Frames / (float)Rate;

    /// <summary>The first seconds alone; the last quarter of them dies away.</summary>
    public AudioClip Beginning(double seconds)
    {
        var clip = new AudioClip(Math.Min(Frames, (int)(seconds * Rate)), Channels, Rate, Name);
        var (samples, length) = (clip.Samples, clip.Samples.Length);
        for (var i = 0; i < length; i++) samples[i] = Samples[i] * Math.Min(1, 4 * (length - i) / (float)length);
        return clip;
    }
}
