namespace Quenta.Audio;

/// <summary>Finds what has just begun to sound, for each band of the spectrum.</summary>
internal sealed class NewSound
{
    /// <summary>The number of windows back to compare with, which is about a tenth of a second.</summary>
    private const int Back = 3;

    /// <summary>Between power (1), where one loud tone would outweigh all others, and loudness (.5), where faint noise would.</summary>
    private const double Exponent = .7;

    private readonly double[][] _past = [.. Enumerable.Range(0, Back + 1).Select(_ => new double[NoteBands.Count])];
    private int _window;

    /// <summary>The growth of each band; 0 if it fades.</summary>
    public double[] Bands { get; } = new double[NoteBands.Count];

    /// <summary>The share of new sound in everything that sounds, from 0 to 1.</summary>
    public double Share { get; private set; }

    /// <param name="spectrum">The decimal logarithm of the power in each band of the newest window.</param>
    public void Hear(double[] spectrum)
    {
        var now = _past[_window % _past.Length];
        var before = _past[++_window % _past.Length];
        double all = 0, begun = 0;
        for (var i = 0; i < NoteBands.Count; i++)
        {
            now[i] = Math.Pow(10, Exponent * spectrum[i]);
            Bands[i] = Math.Max(0, now[i] - before[i]);
            all += now[i];
            begun += Bands[i];
        }
        Share = all > 0 ? begun / all : 0;
    }
}
