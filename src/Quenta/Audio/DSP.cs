namespace Quenta.Audio;

/// <summary>
/// Turns a window of samples into the strength of each pitch. The returned arrays are reused for the next window, so that listening
/// doesn't allocate memory.
/// </summary>
/// <param name="isClean">
/// Prevents loud bands from leaking into distant ones. The detection of notes doesn't use this, because its thresholds are tuned to a
/// spectrum with leaks.
/// </param>
public sealed partial class DSP(bool isClean = false)
{
    /// <summary>The number of harmonics to look up for each pitch.</summary>
    public const int numHops = 10;

    /// <summary>The number of semitones that are detected.</summary>
    public const int numNotes = DetectionOutput.NoteCount;

    /// <summary>Harmonics above half of the spectrum add to the strength of a pitch, but not to its count.</summary>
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

    /// <summary>The decimal logarithm of the power in each band; minus infinity for silence.</summary>
    /// <param name="samples">Their number must be a power of two.</param>
    public double[] CalculateLogMagnitudeSpectrumSpeed(ReadOnlySpan<float> samples)
    {
        var data = Transform(samples);
        var spectrum = Sized(ref _spectrum, samples.Length / 2);
        for (var i = 0; i < spectrum.Length; i++)
            spectrum[i] = Math.Log10(data[2 * i] * data[2 * i] + data[2 * i + 1] * data[2 * i + 1]);
        return spectrum;
    }

    /// <summary>The level that a note must exceed: the centered mean of <paramref name="lag"/> bands, shifted by the overall loudness.</summary>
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
            // Silence results in NaN, which must become 0, too.
            above[i] = rise > 0 ? rise : 0;
        }
        return above;
    }

    /// <summary>
    /// For each step of the fine pitch grid: the sum of its harmonics, and the share of harmonics found, from 0 to 10.
    /// </summary>
    /// <param name="noteSpectrum">The result of <see cref="FilterX"/>.</param>
    /// <param name="sampleRate">Samples per second.</param>
    /// <param name="numSteps">The number of steps per semitone.</param>
    /// <param name="tuner">True if the steps cover the whole semitone, false if only the half around its center.</param>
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

    /// <summary>The index of the center of mass of a range.</summary>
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

    /// <summary>The frequency of a piano key in hertz: 49 is the A with 440 Hz.</summary>
    public static double CalculateNoteFrequency(double key) => 440 * Math.Pow(2, (key - 49) / 12);

    /// <summary>The loudness: the mean absolute value of the samples.</summary>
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
        // The usual formula subtracts the last term.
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
