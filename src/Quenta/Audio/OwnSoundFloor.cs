namespace Quenta.Audio;

/// <summary>
/// Raises the background level of the spectrum, so that remains of the program's own sound don't count as notes. For each third of an
/// octave, it learns how much of the removed sound remains.
/// </summary>
internal sealed class OwnSoundFloor
{
    // All in powers of ten, the unit of the spectrum.
    private const double Silence = -20;
    private const double Margin = .3;
    private const double Fall = .2;
    private const double Reach = 5;
    private const double LoudPart = 3;
    private const double LeastRemainder = -3;

    // It rises quickly and falls slowly, so that one band in five is above it.
    private const double Rise = .048;
    private const double Sink = .012;

    private readonly DSP _dsp = new();
    private readonly double[] _remainders = new double[32];
    private double[] _held = [];
    private int[] _groups = [];

    /// <param name="background">The background level of <paramref name="rest"/>, which is raised.</param>
    /// <param name="rest">The spectrum of the remaining sound.</param>
    /// <param name="own">The removed sound.</param>
    /// <param name="isLouder">More was removed than remains, so that the remains can be measured.</param>
    public void Raise(double[] background, double[] rest, ReadOnlySpan<float> own, bool isLouder)
    {
        var spectrum = _dsp.CalculateLogMagnitudeSpectrumSpeed(own);
        if (_held.Length != spectrum.Length) Prepare(spectrum.Length);
        var loudest = Silence;
        foreach (var band in spectrum) loudest = Math.Max(loudest, band);
        for (var i = 1; i < spectrum.Length - 1; i++)
        {
            var highest = Math.Max(Silence, Math.Max(spectrum[i], Math.Max(spectrum[i - 1], spectrum[i + 1])));
            ref var remainder = ref _remainders[_groups[i]];
            if (isLouder && spectrum[i] == highest && highest > loudest - LoudPart)
                remainder = Math.Clamp(remainder + (rest[i] - highest > remainder ? Rise : -Sink), LeastRemainder, 0);
            _held[i] = Math.Max(highest, _held[i] - Fall);
            background[i] = Math.Max(background[i], Math.Max(_held[i] + remainder, loudest - Reach) + Margin);
        }
    }

    private void Prepare(int bands)
    {
        _held = new double[bands];
        Array.Fill(_held, Silence);
        _groups = [.. Enumerable.Range(0, bands).Select(i => (int)(3 * Math.Log2(Math.Max(i, 4) / 4.0)))];
    }
}
