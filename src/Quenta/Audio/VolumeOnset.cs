namespace Quenta.Audio;

/// <summary>Notices when a sound sets in, by how far its loudest sample stands out from the rest.</summary>
internal sealed class VolumeOnset
{
    /// <summary><see cref="Index"/> in the window of an onset.</summary>
    public const int First = 4;

    private const double Needed = 0.0015f;
    private const double Most = 0.001515f;

    private double _rise;
    private double _previousRise;
    private double _previousCrest;

    /// <summary>One less in each window that follows an onset.</summary>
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
        // Also when it is not a number.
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
