/*
 * Turns each window of samples into note strengths, strikes, ringing notes and an exact pitch, and
 * passes them to the handlers as one DetectionOutput. HandleData drives everything: spectrum and
 * background give harmonic sums, MeasureNotes turns these into strengths, and the thresholds taken
 * from them let DecideNotes judge each note. The strikes, attacks and other trackers carry state
 * from one window to the next, so windows must arrive in order and calls must not overlap. The
 * arrays are allocated once and overwritten per window, and the output refers to them directly.
 */
using System.Diagnostics;

namespace Quenta.Audio;

/// <summary>
/// Detects notes. For each window of samples, it measures the strength of every note, compares it with the rest of the sound, and
/// decides which notes were struck and which ones ring.
/// </summary>
public sealed class DetectionAlgorithm
{
    private const int Notes = DetectionOutput.NoteCount;
    /// <summary>
    /// Must divide Notes without a remainder: 80 / 8 gives 10 groups, and a remainder would push
    /// the last notes past the end of _groupStrengths.
    /// </summary>
    private const int NotesInGroup = 8;
    /// <summary>
    /// Stays below Notes, so the peak arrays can't overflow and at least one 0 follows the last
    /// peak.
    /// </summary>
    private const int MostPeaks = 50;

    private readonly int _sampleRate;
    private readonly int _steps;
    private readonly DSP _dsp = new();
    private readonly NoteStrikes _strikes = new();
    private readonly NoteAttacks _attacks;
    private readonly NewSound _new = new();
    private readonly SteadyPitch _steady = new();
    private readonly VolumeOnset _onset = new();
    private readonly StrokeOnset _strokes = new();
    private readonly OwnSoundFloor _floor = new();
    private readonly List<IHandler> _handlers = [];

    private readonly float[] _samples = new float[AudioController.WindowLength];
    private readonly double[] _strengths;
    private readonly double[] _noteStrengths = new double[Notes];
    private readonly double[] _groupStrengths = new double[Notes / NotesInGroup];
    private readonly double[] _thresholds = new double[Notes];
    private readonly int[] _ringingCounts = new int[Notes];
    private readonly double[] _peaks = new double[Notes];
    private readonly double[] _peakStrengths = new double[Notes];

    /// <param name="sampleRate">Samples per second.</param>
    /// <param name="cents">The number of steps in which each semitone is searched.</param>
    public DetectionAlgorithm(int sampleRate, int cents = 25)
    {
        _sampleRate = sampleRate;
        _steps = cents;
        // Step j belongs to note j / cents; with 25 steps, note 40 covers 1000 to 1024.
        _strengths = new double[Notes * cents];
        _attacks = new NoteAttacks(sampleRate, AudioController.WindowLength / 2);
    }

    /// <summary>Detect only the strongest note.</summary>
    public bool HearsSingleNotes { get; set; }

    /// <summary>Handlers are called in the order of their registration.</summary>
    public void RegisterHandler(IHandler handler) => _handlers.Add(handler);

    /// <summary>Analyzes a window, and calls all handlers.</summary>
    /// <param name="data">The newest 2048 samples.</param>
    /// <param name="enableTuner">Also search between the notes, to tell how far a string is out of tune.</param>
    /// <param name="own">The program's own sound that was removed from <paramref name="data"/>; empty if there was none.</param>
    public void HandleData(ReadOnlySpan<float> data, bool enableTuner = false, ReadOnlySpan<float> own = default)
    {
        var start = Stopwatch.GetTimestamp();
        // The output needs an array, which a span can't provide. A window longer than the array
        // throws.
        data.CopyTo(_samples);

        var spectrum = _dsp.CalculateLogMagnitudeSpectrumSpeed(data);
        var background = _dsp.AvgFilterNew(spectrum, _steps);
        // Must run before FilterX, which measures the spectrum against this background.
        if (!own.IsEmpty) _floor.Raise(background, spectrum, own, isLouder: OwnSound.Power(own) > OwnSound.Power(data));
        var noteSpectrum = _dsp.FilterX(spectrum, background);
        var (sums, counts) = _dsp.CalculateLogNoteSpectrumSUMAndCount(noteSpectrum, _sampleRate, _steps, enableTuner);
        MeasureNotes(sums, counts);

        var (mean, largest, second) = Statistics(_noteStrengths);
        // The minimum rises with the overall level: a mean of 16 gives 16 + 4 + 4 = 24, which
        // counts for chords but stays at 30 for the tuner or single notes.
        var threshold = Math.Max(enableTuner || HearsSingleNotes ? 30 : 20, mean + 4 + Math.Sqrt(mean));
        // Based on the second strongest note, so that one outstanding note doesn't shut out the
        // others. A second of 90 demands at least 30, or 45 for single notes.
        SetThresholds(threshold, second / (HearsSingleNotes ? 2 : 3));

        // Finds the index of the largest strength; near ties go to the higher note. It is -1 if
        // nothing reaches the threshold.
        var strongest = HighestAbove(Math.Max(threshold, 0.9999 * largest));
        // Half a note is subtracted because a note's steps begin at its lower edge: position
        // 1012.5 of 25 steps each is 40.5, so the note is exactly 40.
        var fundamental = strongest is >= DetectionOutput.Margin and < Notes - DetectionOutput.Margin ? DSP.findPeak(_strengths, strongest * _steps, _steps) / _steps - 0.5 : -1;
        DecideNotes(strongest, (int)MathF.Round((float)fundamental));
        // Needs the strikes that DecideNotes has just updated for this window.
        _attacks.Hear(spectrum, _noteStrengths, _strikes);
        _new.Hear(spectrum);
        _steady.Hear(fundamental);
        _onset.Hear(data);
        FindPeaks(threshold);

        var output = new DetectionOutput
        {
            samples = _samples,
            volume = 100 * largest,
            spectrum = spectrum,
            avgFIlter = background,
            noteSpectrum = noteSpectrum,
            newSound = _new.Bands,
            newShare = _new.Share,
            noteMaxes = _noteStrengths,
            noteSpectrumSum = sums,
            result = _strengths,
            maxFrequencies = _peaks,
            maxFrequencyValues = _peakStrengths,
            thresholds = _thresholds,
            isStroke = _strokes.Hear(data),
            noteStrikes = _strikes.Struck,
            noteAttacks = _attacks.Strengths,
            noteGrowths = _attacks.Growths,
            noteRingings = _strikes.Ringing,
            noteRingingsCount = _ringingCounts,
            fundamentalNote = fundamental,
            steadyWindows = _steady.Windows,
            threshold = threshold,
            strikeEventIndex = _onset.Index,
            duration = Stopwatch.GetElapsedTime(start).TotalMilliseconds,
        };
        // Handlers run one after another on this thread, and an exception keeps the later ones
        // from being called. Their time isn't part of the duration.
        foreach (var handler in _handlers) handler.Handle(output);
    }

    /// <summary>Forgets which notes sound, so that ringing ones count as new.</summary>
    public void Reset()
    {
        _strikes.Reset();
        _attacks.Reset();
        // The last output shares these arrays, so a handler that kept it sees them cleared too.
        Array.Clear(_noteStrengths);
        Array.Clear(_thresholds);
        Array.Clear(_ringingCounts);
    }

    private void MeasureNotes(double[] sums, double[] counts)
    {
        Array.Clear(_noteStrengths);
        Array.Clear(_groupStrengths);
        for (var j = 0; j < _strengths.Length; j++)
        {
            // The count rewards sound spread over many harmonics: a sum of 6 with a count of 5
            // gives 30 and beats 10 with 2.
            var strength = sums[j] * counts[j];
            var note = j / _steps;
            _strengths[j] = strength;
            _noteStrengths[note] = Math.Max(_noteStrengths[note], strength);
            // Adds up to the average over all steps of the group, 200 with 25 steps per note.
            _groupStrengths[note / NotesInGroup] += strength / (NotesInGroup * _steps);
        }
    }

    private int HighestAbove(double strength)
    {
        var note = Notes - 1;
        while (note >= 0 && _noteStrengths[note] < strength) note--;
        return note;
    }

    private void SetThresholds(double threshold, double least)
    {
        // Loud surroundings raise a note's threshold: 24 with a group average of 10 becomes 32,
        // unless least is higher.
        for (var note = 0; note < Notes; note++)
            _thresholds[note] = Math.Max(threshold + 0.8f * _groupStrengths[note / NotesInGroup], least);
    }

    private void DecideNotes(int strongest, int fundamental)
    {
        for (var note = DetectionOutput.Margin; note < Notes - DetectionOutput.Margin; note++)
        {
            // If strongest is -1, this mutes every note in the loop.
            if (HearsSingleNotes && note != strongest) _strikes.Mute(note);
            else _strikes.Hear(note, _noteStrengths[note], _thresholds[note], HearsSingleNotes ? 1.6f : 1.4f);
            // Reads the ringing state updated just above. One window without ringing as the
            // fundamental restarts the count at 0.
            _ringingCounts[note] = _strikes.Ringing[note] && note == fundamental ? _ringingCounts[note] + 1 : 0;
        }
    }

    /// <summary>Finds a peak in each part of the grid above the threshold. Ignores the part at the end of the grid.</summary>
    private void FindPeaks(double threshold)
    {
        Array.Clear(_peaks);
        Array.Clear(_peakStrengths);
        int found = 0, length = 0;
        double highest = 0;
        for (var j = 0; j < _strengths.Length && found < MostPeaks; j++)
        {
            if (_strengths[j] > threshold)
            {
                length++;
                highest = Math.Max(highest, _strengths[j]);
                continue;
            }
            // Below the threshold, only the first step after a run closes a peak.
            if (length == 0) continue;
            // The run began at j - length. Position 1012.5 gives 40.5 + 9.5 = 50, which is MIDI
            // number 66 less 16.
            _peaks[found] = DSP.findPeak(_strengths, j - length, length) / _steps + 9.5;
            _peakStrengths[found] = highest;
            found++;
            length = 0;
            highest = 0;
        }
    }

    private static (double Mean, double Largest, double Second) Statistics(double[] values)
    {
        double sum = 0, largest = 0, second = 0;
        foreach (var value in values)
        {
            sum += value;
            // With >=, a repeated maximum also becomes the second: 50 and 50 give 50 for both.
            // Both start at 0, so neither is ever negative.
            if (value >= largest) (largest, second) = (value, largest);
            else if (value > second) second = value;
        }
        return (sum / values.Length, largest, second);
    }
}
