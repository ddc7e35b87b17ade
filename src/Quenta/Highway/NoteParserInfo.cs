namespace Quenta.Highway;

/// <summary>A sheet laid out along the highway, all passes one after another.</summary>
public sealed class NoteParserInfo
{
    /// <summary>In the order of play.</summary>
    public NoteObject[] noteObjects = [];

    /// <summary>The notes of the first pass; in riff mode, where passes follow each other without end, all of them.</summary>
    public NoteObject[] noteObjectsOneIter = [];

    /// <summary>From two measures before the first note to one after the end.</summary>
    public BeatIndicatorObject[] beatIndicatorObjects = [];

    /// <summary>A mark wherever notes begin.</summary>
    public BeatIndicatorObject[] playEventIndicatorObjects = [];

    /// <summary>Spans in which the pedal is down.</summary>
    public BeatIndicatorObject[] pedalIndicatorObjects = [];

    public ChordObject[] chordObjects = [];

    public BallPath ballPath = new();

    public float totalDurationSeconds;

    /// <summary>Seconds of one pass.</summary>
    public float oneIterLength;

    public int oneIterMeasureCount;

    public int repeatedSequences;

    /// <summary>Notes in one pass.</summary>
    public int sequenceNoteCount;

    public int startTempo = 60;
}
