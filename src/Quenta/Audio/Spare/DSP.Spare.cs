using System.Numerics;

namespace Quenta.Audio;

// Other ways to look at a sound. The detector uses none of them; they are for trying things out against it.
public sealed partial class DSP
{
    /// <summary>Takes the higher tones out and keeps every fourth sample.</summary>
    public static float[] DownSample4(ReadOnlySpan<float> samples)
    {
        var kept = new float[samples.Length / 4];
        float in1 = 0, in2 = 0, out1 = 0, out2 = 0;
        for (var i = 0; i < kept.Length * 4; i++)
        {
            var filtered = 0.2929f * samples[i] + 0.5858f * in1 + 0.2929f * in2 - 0.1716f * out2;
            (in1, in2, out1, out2) = (samples[i], in1, filtered, out1);
            if (i % 4 == 0) kept[i / 4] = filtered;
        }
        return kept;
    }

    /// <summary>Strength in each band, through the detector's own window.</summary>
    public float[] CalculateMagnitudeSpectrumSpeed(ReadOnlySpan<float> samples)
    {
        var data = Transform(samples);
        return [.. Enumerable.Range(0, samples.Length / 2).Select(i => MathF.Sqrt(data[2 * i] * data[2 * i] + data[2 * i + 1] * data[2 * i + 1]))];
    }

    /// <summary>Strength in each band, through a Hann window.</summary>
    public static double[] CalculateMagnitudeSpectrum(float[] samples) =>
        [.. RealFFT(samples).Take(samples.Length / 2).Select(Complex.Abs)];

    /// <summary>The same, scaled so that all bands add up to a factor, or to less where the sound is softer than a threshold.</summary>
    public static double[] CalculateMagnitudeSpectrum(float[] samples, double normalizeFactor, double normalizeThreshold)
    {
        var spectrum = CalculateMagnitudeSpectrum(samples);
        var scale = normalizeFactor / Math.Max(spectrum.Sum(), normalizeThreshold);
        return [.. spectrum.Select(band => band * scale)];
    }

    public static Complex[] RealFFT(float[] samples) =>
        FFT([.. samples.Select((sample, i) => new Complex(sample * (1 - Math.Cos(2 * Math.PI * i / samples.Length)) / 2, 0))]);

    public static Complex[] FFT(Complex[] values)
    {
        var fft = new FFTDataSpeed(values.Length);
        for (var i = 0; i < values.Length; i++) (fft.data[2 * i], fft.data[2 * i + 1]) = ((float)values[i].Real, (float)values[i].Imaginary);
        fft.Transform();
        return [.. Enumerable.Range(0, values.Length).Select(i => new Complex(fft.data[2 * i], fft.data[2 * i + 1]))];
    }

    public static Complex[] InverseFFT(Complex[] values)
    {
        return [.. FFT([.. values.Select(Swap)]).Select(value => Swap(value) / values.Length)];

        static Complex Swap(Complex value) => new(value.Imaginary, value.Real);
    }

    /// <summary>Strength of each step of the tuner's grid as a product over its harmonics, so that none may be missing.</summary>
    public static double[] CalculateNoteSpectrum(double[] noteSpectrum, int sampleRate, int numSteps) =>
        OnGrid(noteSpectrum, sampleRate, numSteps, (harmonics, hertz) =>
            harmonics.Aggregate(1.0, (product, value) => product * (value + 2) * (value + 2)) / numHops * hertz);

    /// <summary>The same from the weaker half of the harmonics.</summary>
    public static double[] CalculateLogNoteSpectrum(double[] noteSpectrum, int sampleRate, int numSteps) =>
        OnGrid(noteSpectrum, sampleRate, numSteps, (harmonics, hertz) =>
            Math.Pow(10000 * harmonics.Order().Take(harmonics.Length / 2 + 1).Aggregate(1.0, (product, value) => product * value), 2) / hertz);

    /// <summary>Index of the first largest value of a part; its start when none is above 0.</summary>
    public static int FindPeak(ReadOnlySpan<double> values, int from, int to)
    {
        var peak = from;
        double largest = 0;
        for (var i = from; i < to; i++)
            if (values[i] > largest)
                (peak, largest) = (i, values[i]);
        return peak;
    }

    /// <summary>The peak of each stretch where the mask is above 0; gaps of up to five entries don't end one.</summary>
    public static List<int> FindPeaks(double[] values, double[] mask)
    {
        const int longestGap = 5;
        var peaks = new List<int>();
        int start = -1, gap = 0;
        for (var i = 0; i < mask.Length; i++)
        {
            gap = mask[i] > 0 ? 0 : gap + 1;
            if (mask[i] > 0 && start < 0) start = i;
            if (start < 0 || gap <= longestGap) continue;
            peaks.Add(FindPeak(values, start, i));
            start = -1;
        }
        return peaks;
    }

    private static double[] OnGrid(double[] spectrum, int sampleRate, int numSteps, Func<double[], double, double> strength)
    {
        var bins = new HarmonicBins(spectrum.Length, sampleRate, numSteps, tuner: true);
        return
        [
            .. from j in Enumerable.Range(0, numNotes * numSteps)
               let harmonics = bins.Of(j).ToArray().Where(bin => bin < spectrum.Length).Select(bin => spectrum[bin]).ToArray()
               select strength(harmonics, CalculateNoteFrequency(17.5 + (double)j / numSteps)),
        ];
    }
}
