namespace Quenta.Platform;

/// <summary>A sound in memory: interleaved samples between -1 and 1.</summary>
public sealed class AudioClip(float[] samples, int channels = 1, int rate = 44100, string name = "")
{
    public string Name { get; } = name;

    public float[] Samples { get; } = samples;

    public int Channels { get; } = channels;

    public int Rate { get; } = rate;

    /// <summary>Length in seconds.</summary>
    public float Length => Samples.Length / Channels / (float)Rate;
}
