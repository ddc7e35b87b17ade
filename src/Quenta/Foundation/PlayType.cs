namespace Quenta.Foundation;

/// <summary>Where the player started from: a song, the course map, a lesson, exercises, or one of the trainers.</summary>
public enum PlayType
{
    Normal = 0,
    HerosJourney = 1,
    Learn = 2,
    Exercises = 3,
    ChordsTraining = 4,
    ScalesTraining = 5,
    EarTraining = 6,
    FretboardTraining = 7,
    RhythmRiff = 8,
    MelodyRiff = 9,
    RhythmImprovise = 10,
    MelodyImprovise = 11,
    ChordIntervals = 12,
    ArpeggioIntervals = 13,
}
