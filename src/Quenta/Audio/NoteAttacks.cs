namespace Quenta.Audio;

/// <summary>
/// Estimates how likely it is that a note was really struck. The harmonics of a struck string grow, while those of a ringing one fade,
/// and an overtone is weaker than its fundamental.
/// </summary>
internal sealed class NoteAttacks
{
    private const int Notes = DetectionOutput.NoteCount;
    private const int Harmonics = 8;

    /// <summary>The number of windows back to compare a harmonic with, which is about a tenth of a second.</summary>
    private const int Back = 3;

    /// <summary>One decibel, in the unit of the spectrum.</summary>
    private const double Growth = .1;

    /// <summary>If at least this share of its harmonics grows, a note was certainly struck.</summary>
    private const double Most = .6;

    /// <summary>If the harmonics of a ringing string grow by this much on average, it was struck again.</summary>
    private const double StruckAgain = .3;

    /// <summary>A strike may be reported before its harmonics have grown. They have this many windows to do so.</summary>
    private const int Patience = 4;

    // For each harmonic of each note: its band of the spectrum, and its strength in the last windows.
    private readonly int[] _bands = new int[Notes * Harmonics];
    private readonly double[][] _past = [.. Enumerable.Range(0, Back + 1).Select(_ => new double[Notes * Harmonics])];

    // For each note: the number of audible harmonics, and the number of windows since it was struck.
    private readonly int[] _counts = new int[Notes];
    private readonly int[] _since = new int[Notes];
    private int _window;

    /// <param name="sampleRate">Samples per second.</param>
    /// <param name="bands">The number of bands of the spectrum. Only the lower half counts.</param>
    public NoteAttacks(int sampleRate, int bands)
    {
        for (var note = 0; note < Notes; note++)
        {
            var hertz = 440 * Math.Pow(2, (note + DetectionOutput.LowestPitch - 69) / 12.0);
            for (var h = 1; h <= Harmonics; h++)
            {
                var band = (int)(2 * bands * h * hertz / sampleRate + .5);
                if (band < bands / 2) _bands[note * Harmonics + _counts[note]++] = band;
            }
        }
        Reset();
    }

    /// <summary>The share of each note's harmonics that have just grown.</summary>
    public double[] Growths { get; } = new double[Notes];

    /// <summary>The strength of each note that was just struck, relative to the strongest of them; 0 for all others.</summary>
    public double[] Strengths { get; } = new double[Notes];

    public void Hear(double[] spectrum, double[] strengths, NoteStrikes strikes)
    {
        var now = _past[_window % _past.Length];
        var before = _past[++_window % _past.Length];
        double strongest = 0;
        for (var note = 0; note < Notes; note++)
        {
            double growth = 0;
            var grown = 0;
            for (var h = note * Harmonics; h < note * Harmonics + _counts[note]; h++)
            {
                // The band of an out-of-tune string may be the next one.
                now[h] = Math.Max(spectrum[_bands[h]], Math.Max(spectrum[_bands[h] - 1], spectrum[_bands[h] + 1]));
                growth += now[h] - before[h];
                if (now[h] - before[h] > Growth) grown++;
            }
            Growths[note] = (double)grown / _counts[note];
            var isNew = strikes.Ringing[note] && Growths[note] >= Most;
            if (isNew) strongest = Math.Max(strongest, strengths[note]);
            _since[note] = strikes.Struck[note] || (isNew && growth > StruckAgain * _counts[note]) ? 0 : _since[note] + 1;
        }
        // If nothing grows any more, compare the struck notes with each other.
        var isOver = strongest == 0;
        for (var note = 0; note < Notes; note++)
        {
            Strengths[note] = strikes.Ringing[note] && _since[note] < Patience ? strengths[note] : 0;
            if (isOver) strongest = Math.Max(strongest, Strengths[note]);
        }
        if (strongest > 0)
            for (var note = 0; note < Notes; note++) Strengths[note] /= strongest;
    }

    /// <summary>Forgets everything, so that the next sounds count as new.</summary>
    public void Reset()
    {
        foreach (var window in _past) Array.Fill(window, double.NegativeInfinity);
        Array.Fill(_since, Patience);
        Array.Clear(Growths);
        Array.Clear(Strengths);
    }
}
