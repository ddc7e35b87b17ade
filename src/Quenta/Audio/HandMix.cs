namespace Quenta.Audio;

/// <summary>
/// Tells what each hand of a pianist struck when both have notes to play. What has begun to sound is shared out among these notes,
/// and one that could be an overtone of another has to stand out from that one's other overtones.
/// </summary>
public sealed class HandMix
{
    private const int Bands = AudioController.WindowLength / 4;
    private const double Bandwidth = (double)AudioController.sampleRate / AudioController.WindowLength;

    /// <summary>Bands that are shared out, up to 2500 Hz: above, low notes have little to set against high ones.</summary>
    private const int Shared = 320;

    private const int HighestPitch = 96;
    private const int NoiseWidth = 24;
    private const int MostNotes = 16;
    private const int Rounds = 12;

    /// <summary>Of what sounded before the stroke, something flickers.</summary>
    private const float LeastPart = .03f;

    /// <summary>What a hand struck has at least this part of what the other one has.</summary>
    private const float LeastPartOfOther = .17f;

    /// <summary>The same for an overtone.</summary>
    private const float LeastPartOfLower = .03f;

    /// <summary>So far above its neighbours, in powers of ten, stands a note that is more than an overtone.</summary>
    private const double LeastAbove = .03;

    private const int Harmonics = 6;

    /// <summary>How far a harmonic may lie from an overtone of a lower note, as a part of its place.</summary>
    private const double SamePlace = .02;

    private static readonly float[][] Notes = [.. Enumerable.Range(DetectionOutput.LowestPitch, HighestPitch - DetectionOutput.LowestPitch + 1).Select(pitch => Mixture.Tones(pitch, Shared))];
    private static readonly float[][] Noise = Mixture.Noise(Shared, NoiseWidth);

    private readonly Mixture _mixture = new(Shared);
    private readonly float[][] _parts = new float[MostNotes + Noise.Length][];
    private readonly float[] _amounts = new float[MostNotes + Noise.Length];
    private readonly float[] _news = new float[Bands];
    private readonly float[] _wanted = new float[Shared];
    private float[] _now = new float[Bands];
    private float[] _last = new float[Bands];
    private readonly float[] _before = new float[Bands];

    /// <param name="spectrum">As the detector tells it, window after window.</param>
    /// <param name="isStroke">Something is struck in this window: what sounded until now is old.</param>
    public void Hear(ReadOnlySpan<double> spectrum, bool isStroke)
    {
        (_now, _last) = (_last, _now);
        for (var i = 0; i < Math.Min(Bands, spectrum.Length); i++) _now[i] = MathF.Pow(10, (float)spectrum[i] / 2);
        if (isStroke) _last.CopyTo(_before, 0);
    }

    /// <summary>Whether the first hand struck since the last stroke began.</summary>
    /// <param name="hand">Pitches that it has to play.</param>
    /// <param name="other">Those of the other one.</param>
    public bool IsStruck(List<int> hand, List<int> other)
    {
        var (own, all) = Share(hand, other);
        // The mix doesn't reach so high.
        if (own == 0) return true;
        float most = 0, mostOfOther = 0;
        for (var i = 0; i < all; i++)
            if (i < own) most = Math.Max(most, _amounts[i]);
            else mostOfOther = Math.Max(mostOfOther, _amounts[i]);
        var above = double.NegativeInfinity;
        foreach (var pitch in hand) above = Math.Max(above, Above(pitch, other));
        return double.IsPositiveInfinity(above) ? most >= LeastPartOfOther * mostOfOther : above >= LeastAbove && most >= LeastPartOfLower * mostOfOther;
    }

    /// <summary>Finds how much of each note has begun to sound, and says how many of them are the hand's, and how many there are.</summary>
    private (int Own, int All) Share(List<int> hand, List<int> other)
    {
        var all = 0;
        foreach (var pitch in hand) Add(pitch);
        var own = all;
        foreach (var pitch in other) Add(pitch);
        Noise.CopyTo(_parts, all);
        var parts = all + Noise.Length;
        for (var i = 0; i < Bands; i++) _news[i] = Math.Max(LeastPart * _now[i], _now[i] - _before[i]);
        Mixture.Flatten(_news, _now, _wanted);
        Array.Fill(_amounts, (float)Shared / parts);
        for (var round = 0; round < Rounds; round++) _mixture.Improve(_wanted, _parts.AsSpan(0, parts), _amounts);
        return (own, all);

        void Add(int pitch)
        {
            if (pitch - DetectionOutput.LowestPitch is >= 0 and var note && note < Notes.Length && all < MostNotes) _parts[all++] = Notes[note];
        }
    }

    /// <summary>How far a note stands out from the overtones of lower ones among which it lies; infinitely where there are none.</summary>
    private double Above(int pitch, List<int> others)
    {
        var least = double.PositiveInfinity;
        var hertz = Hertz(pitch);
        foreach (var other in others)
        {
            var first = Hertz(other);
            var place = Math.Round(hertz / first);
            if (place < 2 || Math.Abs(hertz / first - place) > SamePlace * place) continue;
            double sum = 0;
            var count = 0;
            for (var h = 1; h <= Harmonics && (h * hertz + first) / Bandwidth < Bands - 2; h++, count++)
                sum += Loudness(h * hertz) - (Loudness(h * hertz - first) + Loudness(h * hertz + first)) / 2;
            if (count > 0) least = Math.Min(least, sum / count);
        }
        return least;
    }

    private double Loudness(double hertz)
    {
        var band = (int)(hertz / Bandwidth + .5);
        return Math.Log10(Math.Max(_now[band], Math.Max(_now[band - 1], _now[band + 1])) + 1e-9);
    }

    private static double Hertz(int pitch) => 440 * Math.Pow(2, (pitch - 69) / 12.0);
}
