namespace Quenta.Highway;

/// <summary>Detects when notes are repeatedly a semitone out of tune.</summary>
public sealed class TuningWatch
{
    private const int Most = 40;
    private const int WarnsAbove = 35;
    private const int ClearsFrom = 25;

    private int _offNotes;

    public bool ShouldTune { get; set; }

    /// <summary>Adds a window of the detector. True if the warning appears or disappears.</summary>
    public bool Hear(bool note, bool neighbor)
    {
        if (note) _offNotes = Math.Max(0, _offNotes - 5);
        else if (neighbor) _offNotes = Math.Min(Most, _offNotes + 2);
        if (ShouldTune ? _offNotes > ClearsFrom : _offNotes <= WarnsAbove) return false;
        ShouldTune = !ShouldTune;
        return true;
    }

    public void Resolve()
    {
        ShouldTune = false;
        _offNotes = 0;
    }
}
