namespace Quenta.Audio;

/// <summary>
/// Measures the share of a few given notes in a sound. Because it knows which notes are possible, it can find the tuning and the
/// stiffness of each string, and tell half steps apart within a chord.
/// </summary>
public sealed class StringMix
{
    /// <summary>The maximum number of samples to analyze together.</summary>
    public const int Longest = 4096;

    private const int Bands = Longest / 4;
    private const double Bandwidth = (double)AudioController.sampleRate / Longest;
    private const int Harmonics = 16;
    private const int Rounds = 12;

    /// <summary>The distance between two patches of noise, in bands.</summary>
    private const int NoiseWidth = 48;

    /// <summary>The number of bands on each side to compare a band with, to compensate for a dull microphone.</summary>
    private const int Around = 100;

    /// <summary>How much of the earlier sound is subtracted. It isn't all, because strumming a ringing chord again adds little to it.</summary>
    private const float OldPart = .3f;

    /// <summary>Each band keeps at least this share of itself.</summary>
    private const float LeastPart = .03f;

    /// <summary>The level of silence, as a share of the loudest band.</summary>
    private const float Faint = .001f;

    // How far a string may be out of tune, in cents, and the steps in which this is tested.
    private const int MostCents = 24;
    private const int Cents = 6;

    /// <summary>Favors strings that are in tune.</summary>
    private const double Doubt = .0002;

    // The width of a tone in the spectrum, in bands of a sound of full length.
    private const int ToneWidth = 4;
    private const int ToneSteps = 32;

    private static readonly float[] Tone = [.. Enumerable.Range(0, ToneWidth * ToneSteps + 1).Select(i => ToneAt((double)i / ToneSteps))];
    private static readonly float[] Loudness = [.. Enumerable.Range(1, Harmonics).Select(h => 1 / MathF.Sqrt(h))];
    private static readonly float[][] Noise = Mixture.Noise(Bands, NoiseWidth);

    /// <summary>The frequencies of the harmonics relative to the first, on soft and on stiff strings.</summary>
    private static readonly double[][] Strings = [.. new[] { .00005, .0003 }.Select(stiffness =>
        Enumerable.Range(1, Harmonics).Select(h => h * Math.Sqrt((1 + stiffness * h * h) / (1 + stiffness))).ToArray())];

    private readonly DSP.FFTDataSpeed _fft = new(Longest);
    private readonly Mixture _mixture = new(Bands);
    private readonly float[] _now = new float[Bands];
    private readonly float[] _before = new float[Bands];
    private readonly float[] _wanted = new float[Bands];
    private readonly int[] _pitches;
    private readonly float[][] _parts;
    private readonly float[] _amounts;
    private float _all = 1;

    /// <param name="pitches">All possible notes, without duplicates.</param>
    public StringMix(int[] pitches)
    {
        _pitches = pitches;
        _parts = [.. pitches.Select(_ => new float[Bands]), .. Noise];
        _amounts = new float[_parts.Length];
    }

    /// <summary>The share of the sound that has grown since before the stroke. Strings that only ring on hardly grow.</summary>
    public float News { get; private set; }

    /// <summary>Finds the mix that best explains a sound.</summary>
    /// <param name="sound">At most <see cref="Longest"/> samples.</param>
    /// <param name="before">The same number of samples from before the stroke.</param>
    public void Hear(ReadOnlySpan<float> sound, ReadOnlySpan<float> before)
    {
        Measure(before, _before);
        Measure(sound, _now);
        float all = 0, news = 0;
        for (var i = 0; i < Bands; i++) (all, news) = (all + _now[i], news + Math.Max(0, _now[i] - _before[i]));
        News = news / (all + 1e-9f);
        for (var i = 0; i < Bands; i++) _now[i] = MathF.Sqrt(Math.Max(LeastPart * _now[i], _now[i] - OldPart * _before[i]));
        Flatten();
        for (var i = 0; i < _pitches.Length; i++) Tune(_pitches[i], _parts[i], (double)sound.Length / Longest);
        Array.Fill(_amounts, (float)Bands / _parts.Length);
        for (var round = 0; round < Rounds; round++) _mixture.Improve(_wanted, _parts, _amounts);
        _all = _amounts.Sum();
    }

    /// <summary>The share of a note in the whole sound.</summary>
    /// <param name="index">The index of the note among the pitches.</param>
    public float Share(int index) => _amounts[index] / _all;

    private void Measure(ReadOnlySpan<float> sound, float[] bands)
    {
        Array.Clear(_fft.data);
        for (var i = 0; i < sound.Length; i++) _fft.data[2 * i] = sound[i] * (1 - MathF.Cos(2 * MathF.PI * (i + 1) / (sound.Length + 1)));
        _fft.Transform();
        for (var i = 0; i < Bands; i++) bands[i] = MathF.Sqrt(_fft.data[2 * i] * _fft.data[2 * i] + _fft.data[2 * i + 1] * _fft.data[2 * i + 1]);
    }

    /// <summary>Divides each band by the average around it.</summary>
    private void Flatten()
    {
        var faint = Faint * _now.Max() + 1e-9f;
        double around = 0;
        for (var i = -Around; i < Bands; i++)
        {
            if (i + Around < Bands) around += _now[i + Around];
            if (i - Around > 0) around -= _now[i - Around - 1];
            if (i >= 0) _wanted[i] = _now[i] / ((float)around / (Math.Min(Bands, i + Around + 1) - Math.Max(0, i - Around)) + faint);
        }
    }

    /// <summary>Calculates the spectrum of a note with the tuning and stiffness that best match the sound.</summary>
    private void Tune(int pitch, float[] part, double length)
    {
        double best = double.MinValue, first = 0;
        var harmonics = Strings[0];
        for (var cents = -MostCents; cents <= MostCents; cents += Cents)
        {
            var hertz = 440 * Math.Pow(2, (pitch - 69 + cents / 100.0) / 12);
            foreach (var tried in Strings)
            {
                var fit = Fit(hertz / Bandwidth, tried) - Doubt * cents * cents;
                if (fit > best) (best, first, harmonics) = (fit, hertz / Bandwidth, tried);
            }
        }
        Array.Clear(part);
        var reach = ToneWidth / length;
        for (var h = 0; h < Harmonics; h++)
        {
            var center = first * harmonics[h];
            for (var i = (int)Math.Max(0, Math.Ceiling(center - reach)); i < Math.Min(Bands, center + reach); i++)
                part[i] += Loudness[h] * Tone[(int)(Math.Abs(i - center) * length * ToneSteps + .5)];
        }
        Mixture.Whole(part);
    }

    private double Fit(double first, double[] harmonics)
    {
        double sum = 0;
        for (var h = 0; h < Harmonics && first * harmonics[h] is var place and < Bands - 1; h++)
        {
            var i = (int)place;
            sum += Loudness[h] * (_wanted[i] + (place - i) * (_wanted[i + 1] - _wanted[i]));
        }
        return sum;
    }

    /// <summary>The spectrum of a pure tone, at this distance from its center.</summary>
    private static float ToneAt(double bands) =>
        bands == 0 ? 1 : bands == 1 ? MathF.Sqrt(.5f) : (float)Math.Sqrt(Math.Abs(Math.Sin(Math.PI * bands) / (Math.PI * bands * (1 - bands * bands))));
}
