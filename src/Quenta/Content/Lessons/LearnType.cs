namespace Quenta.Content;

/// <summary>The kind of a lesson or trainer.</summary>
public enum LearnType
{
    /// <summary>A lesson.</summary>
    Default,

    ChordsTraining,
    ScalesTraining,
    NotesMemoryTraining,
    EarTraining,
    RhythmRiff,
    MelodyRiff,
    RhythmImprovise,
    MelodyImprovise,
    RhythmRiffByEar,
    MelodyRiffByEar,
    ChordIntervals,
    ArpeggioIntervals,
}
