namespace Quenta.Audio;

/// <summary>What has begun to sound, band by band of the spectrum.</summary>
internal sealed class NewSound
{
    /// <summary>The sound is compared with what it was so many windows ago, which is about a tenth of a second.</summary>
    private const int Back = 3;

    /// <summary>Less than that of power (1), or one loud tone would outweigh all others; more than that of loudness (.5), or faint noise would.</summary>
    private const double Exponent = .7;

    private readonly double[][] _past = [.. Enumerable.Range(0, Back + 1).Select(_ => new double[NoteBands.Count])];
    private int _window;

    /// <summary>By how much each band has grown; 0 where it fades.</summary>
    public double[] Bands { get; } = new double[NoteBands.Count];

    /// <summary>How much of all that sounds has just begun, 0 to 1.</summary>
    public double Share { get; private set; }

    /// <param name="spectrum">Decimal logarithm of the power in each band, in the newest window.</param>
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
