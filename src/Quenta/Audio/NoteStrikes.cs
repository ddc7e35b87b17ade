namespace Quenta.Audio;

/// <summary>Tells a string that was struck from one that goes on ringing, note by note and window by window.</summary>
internal sealed class NoteStrikes
{
    /// <summary>The strength that a new strike has to exceed: that of the sounding note, or what is left of it.</summary>
    private readonly double[] _reference = new double[DetectionOutput.NoteCount];

    private readonly bool[] _sounding = new bool[DetectionOutput.NoteCount];

    public bool[] Struck { get; } = new bool[DetectionOutput.NoteCount];

    public bool[] Ringing { get; } = new bool[DetectionOutput.NoteCount];

    /// <param name="note">Index of the note.</param>
    /// <param name="strength">How strongly it is heard in this window.</param>
    /// <param name="threshold">From where on it rings.</param>
    /// <param name="rise">How many times as strong as before it must be to count as struck again.</param>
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
        // A strike is still swelling in its own window; the next one shows how strong it really is.
        if (struck) reference = strength;
        else reference = sounding ? Math.Max(reference, strength) : Math.Min(reference, strength);
        struck = false;
    }

    /// <summary>Takes a note for silent in this window, whatever was heard.</summary>
    public void Mute(int note) => Struck[note] = Ringing[note] = _sounding[note] = false;

    public void Reset()
    {
        Array.Clear(_reference);
        Array.Clear(_sounding);
        Array.Clear(Struck);
        Array.Clear(Ringing);
    }
}
