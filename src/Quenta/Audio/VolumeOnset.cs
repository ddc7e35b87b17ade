namespace Quenta.Audio;

/// <summary>Detects the start of a sound, by how far its loudest sample exceeds the average.</summary>
internal sealed class VolumeOnset
{
    /// <summary>The <see cref="Index"/> in the window of an onset.</summary>
    public const int First = 4;

    private const double Needed = 0.0015f;
    private const double Most = 0.001515f;

    private double _rise;
    private double _previousRise;
    private double _previousCrest;

    /// <summary>Decreases by one in each window after an onset.</summary>
    public int Index { get; private set; }

    public void Hear(ReadOnlySpan<float> samples)
    {
        double peak = 0, total = 0;
        foreach (var sample in samples)
        {
            double loudness = Math.Abs(sample);
            if (loudness > peak) peak = loudness;
            total += loudness;
        }
        var crest = peak / (total + 0.001);

        _rise += crest - _previousCrest;
        // Also true for NaN.
        if (!(_rise >= 0)) _rise = 0;
        _rise = Math.Min(_rise, Most);
        if (_rise >= Needed && _previousRise < Needed)
        {
            Index = First + 1;
            _rise = 0;
        }
        else if (_rise < Needed && _previousRise > Needed)
        {
            _rise = 0;
        }
        _previousRise = _rise;
        _previousCrest = crest;
        Index--;
    }
}
