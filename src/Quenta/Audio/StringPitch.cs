namespace Quenta.Audio;

/// <summary>
/// Measures the pitch of a string, which is that of its lowest partial. The others are too high, the more so the older the string is, but
/// together they are more precise than the lowest one alone. So their stretch is calculated, too.
/// </summary>
internal static class StringPitch
{
    private const int Partials = 8;

    /// <summary>The number of bands on each side in which to look for a partial.</summary>
    private const int Reach = 2;

    /// <summary>Partials this much weaker than the strongest one are ignored, in powers of ten.</summary>
    private const double Weakest = 4;

    /// <summary>The stiffness of the stiffest string.</summary>
    private const double Stiffest = .0005;

    /// <param name="spectrum">The detector's spectrum.</param>
    /// <param name="pitch">The MIDI number, correct to a quarter tone.</param>
    /// <returns>The exact pitch; unchanged if there is no string.</returns>
    public static double Measure(ReadOnlySpan<double> spectrum, double pitch)
    {
        if (spectrum.IsEmpty) return pitch;
        var first = 440 * Math.Pow(2, (pitch - 69) / 12) * 2 * spectrum.Length / AudioController.sampleRate;
        var strongest = double.NegativeInfinity;
        for (var h = 1; h <= Partials; h++) strongest = Math.Max(strongest, spectrum[Peak(spectrum, h * first)]);

        // The squared ratio of a partial's frequency to its number is a linear function of the squared number.
        double all = 0, x = 0, y = 0, xx = 0, xy = 0;
        for (var h = 1; h <= Partials; h++)
        {
            var peak = Peak(spectrum, h * first);
            if (spectrum[peak] < strongest - Weakest || spectrum[peak] <= spectrum[peak - 1] || spectrum[peak] <= spectrum[peak + 1]) continue;
            var place = (peak + Top(spectrum[peak - 1], spectrum[peak], spectrum[peak + 1])) / (h * first);
            double weight = h * h, number = h * h, square = place * place;
            (all, x, y, xx, xy) = (all + weight, x + weight * number, y + weight * square, xx + weight * number * number, xy + weight * number * square);
        }
        if (all == 0) return pitch;
        var spread = all * xx - x * x;
        var slope = spread > 0 ? Math.Clamp((all * xy - x * y) / spread, 0, Stiffest) : 0;
        var lowest = (y - slope * x) / all + slope;
        return pitch + 6 * Math.Log2(lowest);
    }

    private static int Peak(ReadOnlySpan<double> spectrum, double band)
    {
        var middle = Math.Clamp((int)Math.Round(band), Reach + 1, spectrum.Length - Reach - 2);
        var peak = middle - Reach;
        for (var i = peak; i <= middle + Reach; i++)
            if (spectrum[i] > spectrum[peak])
                peak = i;
        return peak;
    }

    /// <summary>The position of the maximum between three neighboring values, relative to the middle one.</summary>
    private static double Top(double before, double at, double after) => .5 * (before - after) / (before - 2 * at + after);
}
