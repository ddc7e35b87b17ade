namespace Quenta.Audio;

/// <summary>
/// Tells whether a pianist's hand struck its notes when both hands have notes to play. The new sound is divided among all these notes.
/// A note that could be an overtone of another one must also be louder than that note's neighboring overtones.
/// </summary>
public sealed class HandMix
{
    private const int Bands = AudioController.WindowLength / 4;
    private const double Bandwidth = (double)AudioController.sampleRate / AudioController.WindowLength;

    /// <summary>The bands that are divided among the notes, up to 2500 Hz. Above that, high notes would outweigh low ones.</summary>
    private const int Shared = 320;

    private const int HighestPitch = 96;
    private const int NoiseWidth = 24;
    private const int MostNotes = 16;
    private const int Rounds = 12;

    /// <summary>The part of each band that counts as new even if the band didn't grow.</summary>
    private const float LeastPart = .03f;

    /// <summary>The least amount of a struck hand's loudest note, as a part of the other hand's loudest one.</summary>
    private const float LeastPartOfOther = .17f;

    /// <summary>The same for a note that could be an overtone.</summary>
    private const float LeastPartOfLower = .03f;

    /// <summary>How far a struck note rises above the neighboring overtones at least, in powers of ten.</summary>
    private const double LeastAbove = .03;

    private const int Harmonics = 6;

    /// <summary>The largest relative distance at which a note counts as an overtone of a lower one.</summary>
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

    /// <param name="spectrum">The detector's spectrum of each window, in order.</param>
    /// <param name="isStroke">Whether a stroke begins in this window. Everything before it is old sound.</param>
    public void Hear(ReadOnlySpan<double> spectrum, bool isStroke)
    {
        (_now, _last) = (_last, _now);
        for (var i = 0; i < Math.Min(Bands, spectrum.Length); i++) _now[i] = MathF.Pow(10, (float)spectrum[i] / 2);
        if (isStroke) _last.CopyTo(_before, 0);
    }

    /// <summary>Whether a hand took part in the last stroke.</summary>
    /// <param name="hand">The pitches that the hand has to play.</param>
    /// <param name="other">The pitches of the other hand.</param>
    public bool IsStruck(List<int> hand, List<int> other)
    {
        var (own, all) = Share(hand, other);
        // These notes are too high to compare.
        if (own == 0) return true;
        float most = 0, mostOfOther = 0;
        for (var i = 0; i < all; i++)
            if (i < own) most = Math.Max(most, _amounts[i]);
            else mostOfOther = Math.Max(mostOfOther, _amounts[i]);
        var above = double.NegativeInfinity;
        foreach (var pitch in hand) above = Math.Max(above, Above(pitch, other));
        return double.IsPositiveInfinity(above) ? most >= LeastPartOfOther * mostOfOther : above >= LeastAbove && most >= LeastPartOfLower * mostOfOther;
    }

    /// <summary>Measures how much of the new sound belongs to each note. Returns the number of the hand's notes and of all notes.</summary>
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

    /// <summary>How far a note rises above the neighboring overtones of lower notes. Infinite when it is no overtone of any.</summary>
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
