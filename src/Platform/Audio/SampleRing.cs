namespace Quenta.Platform;

/// <summary>The newest samples of a recording; each takes the place of the one that is a whole ring older.</summary>
internal sealed class SampleRing(int length)
{
    private readonly float[] _samples = new float[length];

    /// <summary>How many were ever added.</summary>
    public long Count { get; private set; }

    /// <summary>Where the next one will stand.</summary>
    public int Position => (int)(Count % _samples.Length);

    public void Add(float sample) => _samples[Count++ % _samples.Length] = sample;

    /// <summary>Copies samples from a place on, over the end where need be.</summary>
    public void Read(Span<float> to, int position)
    {
        var first = Math.Min(to.Length, _samples.Length - position);
        _samples.AsSpan(position, first).CopyTo(to);
        _samples.AsSpan(0, to.Length - first).CopyTo(to[first..]);
    }
}
