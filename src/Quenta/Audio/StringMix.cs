namespace Quenta.Audio;

/// <summary>
/// Tells how much there is of each of a few given notes. Since it knows which ones may sound, it finds out how the string of each
/// is tuned and how stiff it is, and tells half steps apart in the middle of a chord.
/// </summary>
public sealed class StringMix
{
    /// <summary>Samples that are looked at together, at most.</summary>
    public const int Longest = 4096;

    private const int Bands = Longest / 4;
    private const double Bandwidth = (double)AudioController.sampleRate / Longest;
    private const int Harmonics = 16;
    private const int Rounds = 12;

    /// <summary>Bands from one patch of noise to the next.</summary>
    private const int NoiseWidth = 48;

    /// <summary>Bands on both sides with which one is compared, so that a dull microphone doesn't matter.</summary>
    private const int Around = 100;

    /// <summary>How much of what sounded before is left out. Who strums a chord again adds little to what rings of it.</summary>
    private const float OldPart = .3f;

    /// <summary>To this part of itself each band is left.</summary>
    private const float LeastPart = .03f;

    /// <summary>Silence is no less than this part of the loudest band.</summary>
    private const float Faint = .001f;

    // A string may be out of tune by so many cents, which are tried in steps.
    private const int MostCents = 24;
    private const int Cents = 6;

    /// <summary>In tune is likelier.</summary>
    private const double Doubt = .0002;

    // How wide a tone is in the spectrum, in bands of a sound of full length.
    private const int ToneWidth = 4;
    private const int ToneSteps = 32;

    private static readonly float[] Tone = [.. Enumerable.Range(0, ToneWidth * ToneSteps + 1).Select(i => ToneAt((double)i / ToneSteps))];
    private static readonly float[] Loudness = [.. Enumerable.Range(1, Harmonics).Select(h => 1 / MathF.Sqrt(h))];
    private static readonly float[][] Noise = Mixture.Noise(Bands, NoiseWidth);

    /// <summary>Where the harmonics lie on soft strings and on stiff ones, beside the first.</summary>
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

    /// <param name="pitches">All notes that may sound, each once.</param>
    public StringMix(int[] pitches)
    {
        _pitches = pitches;
        _parts = [.. pitches.Select(_ => new float[Bands]), .. Noise];
        _amounts = new float[_parts.Length];
    }

    /// <summary>The part of the sound that has grown since before the stroke. Little grows in what only rings on.</summary>
    public float News { get; private set; }

    /// <summary>Finds the mix that explains a sound best.</summary>
    /// <param name="sound">At most <see cref="Longest"/> samples.</param>
    /// <param name="before">As many from before the stroke.</param>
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

    /// <summary>The part that a note has in the whole sound.</summary>
    /// <param name="index">Its place among the pitches.</param>
    public float Share(int index) => _amounts[index] / _all;

    private void Measure(ReadOnlySpan<float> sound, float[] bands)
    {
        Array.Clear(_fft.data);
        for (var i = 0; i < sound.Length; i++) _fft.data[2 * i] = sound[i] * (1 - MathF.Cos(2 * MathF.PI * (i + 1) / (sound.Length + 1)));
        _fft.Transform();
        for (var i = 0; i < Bands; i++) bands[i] = MathF.Sqrt(_fft.data[2 * i] * _fft.data[2 * i] + _fft.data[2 * i + 1] * _fft.data[2 * i + 1]);
    }

    /// <summary>Sets each band against those around it.</summary>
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

    /// <summary>Draws the spectrum of a note as its string sounds best in what is heard.</summary>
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

    /// <summary>What the window makes of a pure tone.</summary>
    private static float ToneAt(double bands) =>
        bands == 0 ? 1 : bands == 1 ? MathF.Sqrt(.5f) : (float)Math.Sqrt(Math.Abs(Math.Sin(Math.PI * bands) / (Math.PI * bands * (1 - bands * bands))));
}
