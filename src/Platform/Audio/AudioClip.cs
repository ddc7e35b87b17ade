namespace Quenta.Platform;

/// <summary>A sound in memory: interleaved samples between -1 and 1.</summary>
public sealed class AudioClip
{
    public AudioClip(float[] samples, int channels = 1, int rate = 44100, string name = "")
        : this(samples.Length / channels, channels, rate, name) => samples.AsSpan(0, Samples.Length).CopyTo(Samples);

    /// <summary>Silence, to be filled.</summary>
    internal AudioClip(int frames, int channels, int rate, string name)
    {
        Name = name;
        Channels = channels;
        Rate = rate;
        // The device reads them where they lie, so they must not move.
        Samples = GC.AllocateArray<float>(frames * channels, pinned: true);
    }

    public string Name { get; }

    public float[] Samples { get; }

    public int Channels { get; }

    public int Rate { get; }

    /// <summary>Length in seconds.</summary>
    public float Length => Samples.Length / Channels / (float)Rate;

    /// <summary>The first seconds alone; the last quarter of them dies away.</summary>
    public AudioClip Beginning(double seconds)
    {
        var clip = new AudioClip(Math.Min(Samples.Length / Channels, (int)(seconds * Rate)), Channels, Rate, Name);
        var (samples, length) = (clip.Samples, clip.Samples.Length);
        for (var i = 0; i < length; i++) samples[i] = Samples[i] * Math.Min(1, 4 * (length - i) / (float)length);
        return clip;
    }
}
