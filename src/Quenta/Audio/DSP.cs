namespace Quenta.Audio;

/// <summary>
/// Turns a window of samples into the strength of each pitch. Every step returns an array that the next window overwrites,
/// so that listening makes no garbage.
/// </summary>
/// <param name="isClean">Nothing of a loud band leaks into those far away. The thresholds of notes are tuned to a spectrum in which it does.</param>
public sealed partial class DSP(bool isClean = false)
{
    /// <summary>Harmonics that are looked up for each pitch.</summary>
    public const int numHops = 10;

    /// <summary>Semitones that are listened for.</summary>
    public const int numNotes = DetectionOutput.NoteCount;

    /// <summary>A harmonic above this part of the spectrum adds to the strength of a pitch but not to its hits.</summary>
    private const int CountedPart = 2;

    private float[] _window = [];
    private FFTDataSpeed? _fft;
    private double[] _spectrum = [];
    private double[] _background = [];
    private double[] _noteSpectrum = [];
    private double[] _sums = [];
    private double[] _counts = [];
    private HarmonicBins? _notes;
    private HarmonicBins? _tunerNotes;

    /// <summary>Decimal logarithm of the power in each band; minus infinity where there is none.</summary>
    /// <param name="samples">As many as a power of two.</param>
    public double[] CalculateLogMagnitudeSpectrumSpeed(ReadOnlySpan<float> samples)
    {
        var data = Transform(samples);
        var spectrum = Sized(ref _spectrum, samples.Length / 2);
        for (var i = 0; i < spectrum.Length; i++)
            spectrum[i] = Math.Log10(data[2 * i] * data[2 * i] + data[2 * i + 1] * data[2 * i + 1]);
        return spectrum;
    }

    /// <summary>What a note has to rise above: the centred mean over <paramref name="lag"/> bands, shifted by the loudness of the whole.</summary>
    public double[] AvgFilterNew(double[] samples, int lag)
    {
        var mean = Sized(ref _background, samples.Length);
        double sum = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            sum += samples[i];
            if (i >= lag) sum -= samples[i - lag];
            mean[i] = sum / Math.Min(i + 1, lag);
        }
        var half = lag / 2;
        Array.Copy(mean, half, mean, 0, mean.Length - half);

        var shift = 0.13 * mean.Sum() / mean.Length;
        for (var i = 0; i < mean.Length; i++) mean[i] -= shift;
        return mean;
    }

    /// <summary>How far the spectrum rises above its background.</summary>
    public double[] FilterX(double[] spectrum, double[] background)
    {
        var above = Sized(ref _noteSpectrum, background.Length);
        for (var i = 0; i < above.Length; i++)
        {
            var rise = spectrum[i] - background[i];
            // Silence makes this not a number, which has to end as 0 too.
            above[i] = rise > 0 ? rise : 0;
        }
        return above;
    }

    /// <summary>
    /// For each step of the fine grid of pitches, the sum over its harmonics, and how many of them are there at all, from 0 to 10.
    /// </summary>
    /// <param name="noteSpectrum">From <see cref="FilterX"/>.</param>
    /// <param name="sampleRate">Samples a second.</param>
    /// <param name="numSteps">Steps of each semitone.</param>
    /// <param name="tuner">Whether the steps cover the whole semitone, or only the half around its middle.</param>
    public (double[] Sums, double[] Counts) CalculateLogNoteSpectrumSUMAndCount(double[] noteSpectrum, int sampleRate, int numSteps, bool tuner)
    {
        ref var known = ref tuner ? ref _tunerNotes : ref _notes;
        if (known is null || !known.Fits(noteSpectrum.Length, sampleRate, numSteps))
            known = new HarmonicBins(noteSpectrum.Length, sampleRate, numSteps, tuner);

        var sums = Sized(ref _sums, numNotes * numSteps);
        var counts = Sized(ref _counts, numNotes * numSteps);
        var counted = noteSpectrum.Length / CountedPart;
        for (var j = 0; j < sums.Length; j++)
        {
            double sum = 0;
            int hits = 0, tried = 0;
            foreach (var bin in known.Of(j))
            {
                if (bin >= noteSpectrum.Length) break;
                var value = noteSpectrum[bin];
                sum += value;
                if (bin >= counted) continue;
                tried++;
                if (value > 0) hits++;
            }
            sums[j] = sum;
            counts[j] = 10.0 * hits / tried;
        }
        return (sums, counts);
    }

    /// <summary>The index around which the values of a range lie balanced.</summary>
    public static double findPeak(double[] buffer, int fromIndex, int cnt)
    {
        double weighted = 0, sum = 0;
        for (var i = fromIndex; i < fromIndex + cnt; i++)
        {
            weighted += buffer[i] * i;
            sum += buffer[i];
        }
        return weighted / sum;
    }

    /// <summary>Hertz of a key of the piano: 49 is the A of 440 Hz.</summary>
    public static double CalculateNoteFrequency(double key) => 440 * Math.Pow(2, (key - 49) / 12);

    /// <summary>Loudness: the mean distance of the samples from 0.</summary>
    public static float CalculateIntensity(ReadOnlySpan<float> samples)
    {
        float sum = 0;
        foreach (var sample in samples) sum += Math.Abs(sample);
        return sum / samples.Length;
    }

    private float[] Transform(ReadOnlySpan<float> samples)
    {
        if (_fft?.Length != samples.Length)
        {
            _window = Window(samples.Length);
            _fft = new FFTDataSpeed(samples.Length);
        }
        for (var i = 0; i < samples.Length; i++)
        {
            _fft.data[2 * i] = samples[i] * _window[i];
            _fft.data[2 * i + 1] = 0;
        }
        _fft.Transform();
        return _fft.data;
    }

    private float[] Window(int length)
    {
        var window = new float[length];
        // The textbooks subtract the last term.
        var last = isClean ? -0.01168 : 0.01168;
        for (var i = 0; i < length; i++)
        {
            var turn = 2 * Math.PI * i / length;
            window[i] = (float)(0.35875 - 0.48829 * Math.Cos(turn) + 0.14128 * Math.Cos(2 * turn) + last * Math.Cos(3 * turn));
        }
        return window;
    }

    private static double[] Sized(ref double[] array, int length) => array.Length == length ? array : array = new double[length];
}
