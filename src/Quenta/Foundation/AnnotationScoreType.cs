/*
 * Numbers the sources of a score explicitly, so reordering the names leaves their values
 * unchanged.
 */
namespace Quenta.Foundation;

/// <summary>The activity in which a score was earned.</summary>
public enum AnnotationScoreType
{
    /// <summary>
    /// Also what an unset field of this type holds.
    /// </summary>
    None = 0,
    SongDrill = 1,
    SongPractice = 2,
    SongPlay = 3,
    Lesson = 4,
    Exercise = 5,
    ScalesTraining = 6,
    ChordsTraining = 7,
    FretboardNameTraining = 8,
    FretboardIntervalTraining = 9,
    EarTraining = 10,
    RhythmRiff = 11,
    MelodyRiff = 12,
    ChordProgressions = 13,
    ArpeggioProgressions = 14,
}
