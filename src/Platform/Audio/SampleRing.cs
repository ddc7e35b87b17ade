namespace Quenta.Platform;

/// <summary>The newest samples of a recording; a new sample replaces the oldest.</summary>
internal sealed class SampleRing(int length)
{
    private readonly float[] _samples = new float[length];

    /// <summary>How many samples were added in total.</summary>
    public long Count { get; private set; }

    /// <summary>Index of the next sample.</summary>
    public int Position => (int)(Count % _samples.Length);

    public void Add(float sample) => _samples[Count++ % _samples.Length] = sample;

    /// <summary>Copies samples from this position on, wrapping around at the end.</summary>
    public void Read(Span<float> to, int position)
    {
        var first = Math.Min(to.Length, _samples.Length - position);
        _samples.AsSpan(position, first).CopyTo(to);
        _samples.AsSpan(0, to.Length - first).CopyTo(to[first..]);
    }
}
