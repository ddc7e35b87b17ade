namespace Quenta.Highway;

/// <summary>A sheet laid out on the highway, with all passes in a row.</summary>
public sealed class NoteParserInfo
{
    /// <summary>In playing order.</summary>
    public NoteObject[] noteObjects = [];

    /// <summary>The notes of the first pass; for riffs, which repeat endlessly, all notes.</summary>
    public NoteObject[] noteObjectsOneIter = [];

    /// <summary>From two measures before the first note to one measure after the end.</summary>
    public BeatIndicatorObject[] beatIndicatorObjects = [];

    /// <summary>A mark at each position where notes start.</summary>
    public BeatIndicatorObject[] playEventIndicatorObjects = [];

    /// <summary>The times when the pedal is held.</summary>
    public BeatIndicatorObject[] pedalIndicatorObjects = [];

    public ChordObject[] chordObjects = [];

    public BallPath ballPath = new();

    public float totalDurationSeconds;

    /// <summary>The length of a pass in seconds.</summary>
    public float oneIterLength;

    public int oneIterMeasureCount;

    public int repeatedSequences;

    /// <summary>The number of notes in a pass.</summary>
    public int sequenceNoteCount;

    public int startTempo = 60;
}
