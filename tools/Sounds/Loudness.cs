namespace Quenta.Sounds;

/// <summary>Measures the perceived loudness in LUFS, the standard of broadcasters (ITU-R BS.1770).</summary>
public static class Loudness
{
    private const int Rate = 44100;

    public static double Of(float[] samples)
    {
        // High frequencies count more, and the lowest hardly at all; the filters are for 44.1 kHz.
        var weighted = Filter(Filter(samples, [1.5308412, -2.6509800, 1.1690790], [-1.6636551, 0.7125954]), [1, -2, 1], [-1.9891696, 0.9891990]);
        var (block, step) = (Rate * 4 / 10, Rate / 10);
        var sums = new double[weighted.Length / step + 1];
        for (var i = 0; i < weighted.Length; i++) sums[i / step] += weighted[i] * weighted[i];
        var powers = Enumerable.Range(0, Math.Max(0, sums.Length - 4)).Select(i => (sums[i] + sums[i + 1] + sums[i + 2] + sums[i + 3]) / block).Where(power => Level(power) > -70).ToArray();
        if (powers.Length == 0) return double.NegativeInfinity;
        // Silence between the notes doesn't count.
        var gate = Level(powers.Average()) - 10;
        return Level(powers.Where(power => Level(power) > gate).Average());
    }

    public static double Peak(float[] samples) => 20 * Math.Log10(samples.Max(Math.Abs));

    // Both loudspeakers play the same sound.
    private static double Level(double power) => -0.691 + 10 * Math.Log10(2 * power);

    private static double[] Filter(IReadOnlyList<float> samples, double[] b, double[] a) => Filter([.. samples.Select(sample => (double)sample)], b, a);

    private static double[] Filter(double[] x, double[] b, double[] a)
    {
        var y = new double[x.Length];
        for (var i = 2; i < x.Length; i++) y[i] = b[0] * x[i] + b[1] * x[i - 1] + b[2] * x[i - 2] - a[0] * y[i - 1] - a[1] * y[i - 2];
        return y;
    }
}
