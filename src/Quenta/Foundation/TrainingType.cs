/*
 * Numbers the trainers that results and table cells refer to; Chords is zero, so new cells start
 * with it.
 */
namespace Quenta.Foundation;

/// <summary>The trainer that a result belongs to.</summary>
public enum TrainingType
{
    Chords = 0,
    Scales = 1,
    Memory = 2,
    Ear = 3,
    RhythmRiff = 4,
    MelodyRiff = 5,
    RhythmImprovise = 6,
    MelodyImprovise = 7,
    RhythmRiffByEar = 8,
    MelodyRiffByEar = 9,
    ChordIntervals = 10,
    ArpeggioIntervals = 11,
    Improvisation = 12,
}
