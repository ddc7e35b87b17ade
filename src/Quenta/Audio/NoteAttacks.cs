namespace Quenta.Audio;

/// <summary>
/// Tells how likely it is that a note was really struck: the harmonics of a struck string grow, those of one that only rings on
/// die away, and an overtone is weaker than the note that it belongs to.
/// </summary>
internal sealed class NoteAttacks
{
    private const int Notes = DetectionOutput.NoteCount;
    private const int Harmonics = 8;

    /// <summary>A harmonic is compared with what it was so many windows ago, which is about a tenth of a second.</summary>
    private const int Back = 3;

    /// <summary>One decibel, as the spectrum counts.</summary>
    private const double Growth = .1;

    /// <summary>Share of its harmonics that grow when a note was struck for certain.</summary>
    private const double Most = .6;

    /// <summary>A string that still sounds was struck again when its harmonics grow by so much on average.</summary>
    private const double StruckAgain = .3;

    /// <summary>A strike may be reported before its harmonics have grown: they have so many windows.</summary>
    private const int Patience = 4;

    // Harmonic by harmonic, note after note: its band of the spectrum, and its strength in the last windows.
    private readonly int[] _bands = new int[Notes * Harmonics];
    private readonly double[][] _past = [.. Enumerable.Range(0, Back + 1).Select(_ => new double[Notes * Harmonics])];

    // Note by note: how many harmonics are heard, and the windows since it was struck.
    private readonly int[] _counts = new int[Notes];
    private readonly int[] _since = new int[Notes];
    private int _window;

    /// <param name="sampleRate">Samples a second.</param>
    /// <param name="bands">Bands of the spectrum, of which the lower half counts.</param>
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

    /// <summary>Share of each note's harmonics that have just grown.</summary>
    public double[] Growths { get; } = new double[Notes];

    /// <summary>Strength of each note that was struck just now, beside the strongest one of them; 0 for the others.</summary>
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
                // A string out of tune lies beside its band.
                now[h] = Math.Max(spectrum[_bands[h]], Math.Max(spectrum[_bands[h] - 1], spectrum[_bands[h] + 1]));
                growth += now[h] - before[h];
                if (now[h] - before[h] > Growth) grown++;
            }
            Growths[note] = (double)grown / _counts[note];
            var isNew = strikes.Ringing[note] && Growths[note] >= Most;
            if (isNew) strongest = Math.Max(strongest, strengths[note]);
            _since[note] = strikes.Struck[note] || (isNew && growth > StruckAgain * _counts[note]) ? 0 : _since[note] + 1;
        }
        // When nothing grows any more, what was struck is compared with each other.
        var isOver = strongest == 0;
        for (var note = 0; note < Notes; note++)
        {
            Strengths[note] = strikes.Ringing[note] && _since[note] < Patience ? strengths[note] : 0;
            if (isOver) strongest = Math.Max(strongest, Strengths[note]);
        }
        if (strongest > 0)
            for (var note = 0; note < Notes; note++) Strengths[note] /= strongest;
    }

    /// <summary>What sounds next counts as new.</summary>
    public void Reset()
    {
        foreach (var window in _past) Array.Fill(window, double.NegativeInfinity);
        Array.Fill(_since, Patience);
        Array.Clear(Growths);
        Array.Clear(Strengths);
    }
}
