namespace Quenta.Content;

/// <summary>A score at a glance.</summary>
public sealed class MusicSheetInfo
{
    public int firstBPM;
    public string firstRehearsalName = "";

    /// <summary>Chord names with blanks between.</summary>
    public string chords = "";

    /// <summary>Chord names with dashes between.</summary>
    public string chordIntervals = "";

    /// <summary>The name of each note, as a pitch or as its distance from the first.</summary>
    public string intervals = "";

    /// <summary>From the lowest to the highest fret; below zero for a score without notes.</summary>
    public int fretWidth;

    public int minPitch;
    public int maxPitch;

    /// <summary>Tied notes count as one.</summary>
    public int noteCount;

    public bool onlyLeftHand;
    public bool onlyRightHand;
}
