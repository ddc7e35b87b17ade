namespace Quenta.Content;

/// <summary>The kind of a lesson or trainer.</summary>
public enum LearnType
{
    Default = 0,
    Lesson = 1,
    ChordsTraining = 2,
    ScalesTraining = 3,
    NotesMemoryTraining = 4,
    EarTraining = 5,
    RhythmRiff = 6,
    MelodyRiff = 7,
    RhythmImprovise = 8,
    MelodyImprovise = 9,
    RhythmRiffByEar = 10,
    MelodyRiffByEar = 11,
    ChordIntervals = 12,
    ArpeggioIntervals = 13,
}
