using System.Numerics;

namespace Quenta.Audio;

/// <summary>Finds how much of each given spectrum a sound contains.</summary>
internal sealed class Mixture(int bands)
{
    /// <summary>The smallest amount. It isn't 0, because that could never grow again.</summary>
    private const float Least = .001f;

    private const int Overtones = 15;
    private const double Stiffness = .00005;

    /// <summary>The width of a tone in the detector's spectrum, in bands.</summary>
    private const double ToneWidth = 1.14;

    /// <summary>The number of bands on each side to compare a band with, to compensate for a dull microphone.</summary>
    private const int Around = 20;

    /// <summary>New sound with less than this share of the total is random.</summary>
    private const float Faint = .01f;

    private readonly float[] _mixed = new float[bands];

    /// <summary>Overlapping patches of noise, for everything that isn't a note.</summary>
    public static float[][] Noise(int bands, int width) =>
        [.. Enumerable.Range(0, bands / width + 1).Select(patch => Whole([.. Enumerable.Range(0, bands).Select(i => (float)Math.Exp(-2 * Math.Pow((double)i / width - patch, 2)))]))];

    /// <summary>The spectrum of a note, as the detector sees it.</summary>
    public static float[] Tones(int pitch, int bands)
    {
        var part = new double[bands];
        var hertz = 440 * Math.Pow(2, (pitch - 69) / 12.0);
        for (var h = 1; h <= Overtones; h++)
        {
            var center = h * hertz * Math.Sqrt(1 + Stiffness * h * h) * AudioController.WindowLength / AudioController.sampleRate;
            for (var i = 0; i < bands; i++) part[i] += Bell((i - center) / ToneWidth) * Math.Pow(h, -.7);
        }
        return Whole([.. part.Select(value => (float)value)]);
    }

    /// <summary>Divides each band of the new sound by the mean of the bands around it.</summary>
    /// <param name="news">The new sound.</param>
    /// <param name="all">The whole sound.</param>
    /// <param name="flat">Receives the result.</param>
    public static void Flatten(ReadOnlySpan<float> news, ReadOnlySpan<float> all, Span<float> flat)
    {
        double begun = 0, sounding = 0;
        for (var i = -Around; i < flat.Length; i++)
        {
            if (i + Around < flat.Length) (begun, sounding) = (begun + news[i + Around], sounding + all[i + Around]);
            if (i - Around > 0) (begun, sounding) = (begun - news[i - Around - 1], sounding - all[i - Around - 1]);
            if (i < 0) continue;
            var width = Math.Min(flat.Length, i + Around + 1) - Math.Max(0, i - Around);
            var faint = Faint * (float)sounding / width + 1e-6f;
            flat[i] = (news[i] + faint) / (Math.Max(0, (float)begun) / width + faint);
        }
    }

    /// <summary>Scales a part so that its sum is 1.</summary>
    public static float[] Whole(float[] part)
    {
        var sum = 0f;
        foreach (var value in part) sum += value;
        for (var i = 0; i < part.Length; i++) part[i] /= sum;
        return part;
    }

    /// <summary>Increases parts where the mix is too weak, and reduces them where it is too strong.</summary>
    public void Improve(float[] wanted, ReadOnlySpan<float[]> parts, Span<float> amounts)
    {
        Array.Clear(_mixed);
        for (var part = 0; part < parts.Length; part++)
            if (amounts[part] > Least)
                for (var i = 0; i < bands; i += Vector<float>.Count)
                    (new Vector<float>(_mixed, i) + amounts[part] * new Vector<float>(parts[part], i)).CopyTo(_mixed, i);
        for (var i = 0; i < bands; i++) _mixed[i] = wanted[i] / (_mixed[i] + 1e-9f);
        for (var part = 0; part < parts.Length; part++)
        {
            var lack = Vector<float>.Zero;
            for (var i = 0; i < bands; i += Vector<float>.Count) lack += new Vector<float>(_mixed, i) * new Vector<float>(parts[part], i);
            amounts[part] = Math.Max(Least, amounts[part] * Vector.Sum(lack));
        }
    }

    private static double Bell(double x) => Math.Exp(-x * x / 2);
}
