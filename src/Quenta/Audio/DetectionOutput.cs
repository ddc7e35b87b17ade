namespace Quenta.Audio;

/// <summary>
/// What was heard in one window of the microphone. Arrays of <see cref="NoteCount"/> entries go by note:
/// a pitch (MIDI number) stands at pitch - <see cref="LowestPitch"/>.
/// All arrays belong to the detector and the next window overwrites them: copy what you keep.
/// </summary>
public struct DetectionOutput
{
    public const int NoteCount = 80;

    public const int LowestPitch = 26;

    /// <summary>The sound itself, the newest last.</summary>
    public float[] samples;

    /// <summary>100 times the largest of <see cref="noteMaxes"/>.</summary>
    public double volume;

    /// <summary>Decimal logarithm of the power in each band of the spectrum.</summary>
    public double[] spectrum;

    /// <summary>The background that <see cref="spectrum"/> has to rise above.</summary>
    public double[] avgFIlter;

    /// <summary>How far the spectrum rises above its background, nowhere below 0.</summary>
    public double[] noteSpectrum;

    /// <summary>How much of the lower half of <see cref="spectrum"/> has just begun to sound, nowhere below 0.</summary>
    public double[] newSound;

    /// <summary>How much of all that sounds has just begun, 0 to 1.</summary>
    public double newShare;

    /// <summary>How strongly each note is heard, to compare with <see cref="thresholds"/>.</summary>
    public double[] noteMaxes;

    /// <summary>Sums over the harmonics, for each step of the fine grid of pitches.</summary>
    public double[] noteSpectrumSum;

    /// <summary>Strength on the fine grid of pitches; <see cref="noteMaxes"/> holds the best of each note.</summary>
    public double[] result;

    /// <summary>Peaks of <see cref="result"/> as pitch - 16, lowest first; 0 after the last.</summary>
    public double[] maxFrequencies;

    /// <summary>Strength of each of <see cref="maxFrequencies"/>.</summary>
    public double[] maxFrequencyValues;

    /// <summary>From where on each note counts as ringing.</summary>
    public double[] thresholds;

    /// <summary>Something was struck, whatever it was. Known sooner than the notes are, and said once for each stroke.</summary>
    public bool isStroke;

    /// <summary>Struck in this very window.</summary>
    public bool[] noteStrikes;

    /// <summary>
    /// Strength of each note that was struck just now, beside the strongest one of them; 0 for the others. Empty where
    /// <see cref="noteStrikes"/> are certain, as from an instrument on the screen.
    /// </summary>
    public double[] noteAttacks;

    /// <summary>Share of each note's harmonics that have just grown. Those of a string that only rings on die away.</summary>
    public double[] noteGrowths;

    public bool[] noteRingings;

    /// <summary>For how many windows each note has rung as the strongest of all.</summary>
    public int[] noteRingingsCount;

    /// <summary>The strongest note with its fraction, as pitch - 26; -1 when there is none.</summary>
    public double fundamentalNote;

    /// <summary>What a note needs at least, before <see cref="thresholds"/> are told apart.</summary>
    public double threshold;

    /// <summary>4 in the window in which the sound set in, then one less in each.</summary>
    public int strikeEventIndex;

    /// <summary>Milliseconds that the analysis took.</summary>
    public double duration;

    /// <summary>An output with arrays of its own in which nothing is heard.</summary>
    public static DetectionOutput Silence() => new()
    {
        samples = [],
        spectrum = [],
        avgFIlter = [],
        noteSpectrum = [],
        newSound = [],
        noteMaxes = new double[NoteCount],
        noteSpectrumSum = [],
        result = [],
        maxFrequencies = new double[NoteCount],
        maxFrequencyValues = new double[NoteCount],
        thresholds = new double[NoteCount],
        noteStrikes = new bool[NoteCount],
        noteAttacks = [],
        noteGrowths = [],
        noteRingings = new bool[NoteCount],
        noteRingingsCount = new int[NoteCount],
        fundamentalNote = -1,
    };
}
