/*
 * Holds its own arrays, one element per note, which each Copy overwrites, so an instance can be
 * reused and later changes to the detector's arrays don't reach it.
 */
namespace Quenta.Audio;

/// <summary>A copy of the detector's result for all notes in one window.</summary>
internal sealed class HeardMoment
{
    public double[] Strengths { get; } = new double[DetectionOutput.NoteCount];

    public double[] Thresholds { get; } = new double[DetectionOutput.NoteCount];

    public bool[] Struck { get; } = new bool[DetectionOutput.NoteCount];

    public bool[] Ringing { get; } = new bool[DetectionOutput.NoteCount];

    /// <summary>A sound started.</summary>
    public bool IsOnset { get; private set; }

    public void Copy(DetectionOutput heard)
    {
        heard.noteMaxes.CopyTo(Strengths, 0);
        heard.thresholds.CopyTo(Thresholds, 0);
        heard.noteStrikes.CopyTo(Struck, 0);
        heard.noteRingings.CopyTo(Ringing, 0);
        // Any index other than VolumeOnset.First clears the flag left by the previous copy.
        IsOnset = heard.strikeEventIndex == VolumeOnset.First;
    }
}
