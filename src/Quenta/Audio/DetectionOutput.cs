namespace Quenta.Audio;

/// <summary>
/// The detector's result for one window. Arrays with <see cref="NoteCount"/> entries are indexed by note: a MIDI number is at index
/// pitch - <see cref="LowestPitch"/>. The detector reuses all arrays for the next window, so copy what you keep.
/// </summary>
public struct DetectionOutput
{
    public const int NoteCount = 80;

    public const int LowestPitch = 26;

    /// <summary>The lowest and the highest notes of the arrays only help to measure their neighbors.</summary>
    internal const int Margin = 2;

    /// <summary>The sound itself, the newest sample last.</summary>
    public float[] samples;

    /// <summary>100 times the largest of <see cref="noteMaxes"/>.</summary>
    public double volume;

    /// <summary>The decimal logarithm of the power in each band.</summary>
    public double[] spectrum;

    /// <summary>The background level that <see cref="spectrum"/> must exceed.</summary>
    public double[] avgFIlter;

    /// <summary>How far the spectrum rises above its background; never negative.</summary>
    public double[] noteSpectrum;

    /// <summary>How much of the lower half of <see cref="spectrum"/> is new; never negative.</summary>
    public double[] newSound;

    /// <summary>The share of new sound in everything that sounds, from 0 to 1.</summary>
    public double newShare;

    /// <summary>The strength of each note, to compare with <see cref="thresholds"/>.</summary>
    public double[] noteMaxes;

    /// <summary>The sums of harmonics, for each step of the fine pitch grid.</summary>
    public double[] noteSpectrumSum;

    /// <summary>The strength on the fine pitch grid; <see cref="noteMaxes"/> has the maximum for each note.</summary>
    public double[] result;

    /// <summary>The peaks of <see cref="result"/> as pitch - 16, lowest first; 0 after the last.</summary>
    public double[] maxFrequencies;

    /// <summary>The strength of each of <see cref="maxFrequencies"/>.</summary>
    public double[] maxFrequencyValues;

    /// <summary>The strength from which each note counts as ringing.</summary>
    public double[] thresholds;

    /// <summary>Something was struck, whatever it was. Reported once per stroke, before its notes are known.</summary>
    public bool isStroke;

    /// <summary>Notes struck in this window.</summary>
    public bool[] noteStrikes;

    /// <summary>
    /// The strength of each note that was just struck, relative to the strongest of them; 0 for all others. Empty if
    /// <see cref="noteStrikes"/> are certain, because they come from an on-screen instrument.
    /// </summary>
    public double[] noteAttacks;

    /// <summary>The share of each note's harmonics that have just grown. If a string only rings on, they fade.</summary>
    public double[] noteGrowths;

    public bool[] noteRingings;

    /// <summary>The number of windows in which each note has rung as the strongest one.</summary>
    public int[] noteRingingsCount;

    /// <summary>The strongest note with its fraction, as pitch - 26; -1 if there is none.</summary>
    public double fundamentalNote;

    /// <summary>The number of windows in which the strongest note has kept its exact pitch. That of a voice changes all the time.</summary>
    public int steadyWindows;

    /// <summary>The minimum for all notes, from which <see cref="thresholds"/> are calculated.</summary>
    public double threshold;

    /// <summary>4 in the window where a sound starts, then one less in each window.</summary>
    public int strikeEventIndex;

    /// <summary>The duration of the analysis in milliseconds.</summary>
    public double duration;

    /// <summary>Whether the detector can tell this note. A few of a piano's lowest and highest keys are out of its reach.</summary>
    public static bool Reaches(int pitch) => pitch is >= LowestPitch + Margin and < LowestPitch + NoteCount - Margin;

    /// <summary>A silent result with its own arrays.</summary>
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
