namespace Quenta.Audio;

/// <summary>Distinguishes struck strings from ringing ones, for each note and window.</summary>
internal sealed class NoteStrikes
{
    /// <summary>The strength that a new strike must exceed: that of the sounding note, or of what is left of it.</summary>
    private readonly double[] _reference = new double[DetectionOutput.NoteCount];

    private readonly bool[] _sounding = new bool[DetectionOutput.NoteCount];

    public bool[] Struck { get; } = new bool[DetectionOutput.NoteCount];

    public bool[] Ringing { get; } = new bool[DetectionOutput.NoteCount];

    /// <param name="note">The index of the note.</param>
    /// <param name="strength">The strength in this window.</param>
    /// <param name="threshold">The strength from which the note rings.</param>
    /// <param name="rise">The factor by which the strength must grow to count as struck again.</param>
    public void Hear(int note, double strength, double threshold, double rise)
    {
        ref var reference = ref _reference[note];
        ref var sounding = ref _sounding[note];
        ref var struck = ref Struck[note];

        Ringing[note] = strength > threshold;
        if (Ringing[note] && ((!sounding && strength > rise * reference) || reference < 0.8 * threshold))
        {
            struck = sounding = true;
            reference = strength;
            return;
        }
        sounding = sounding && strength > 0.8 * threshold && strength > 0.8 * reference;
        // A strike is still growing in its first window. The next one shows its real strength.
        if (struck) reference = strength;
        else reference = sounding ? Math.Max(reference, strength) : Math.Min(reference, strength);
        struck = false;
    }

    /// <summary>Treats a note as silent in this window.</summary>
    public void Mute(int note) => Struck[note] = Ringing[note] = _sounding[note] = false;

    public void Reset()
    {
        Array.Clear(_reference);
        Array.Clear(_sounding);
        Array.Clear(Struck);
        Array.Clear(Ringing);
    }
}
