namespace Quenta.Foundation;

/// <summary>How to play a part of a course challenge. The names are part of challenge ids.</summary>
public enum SongDisplayType
{
    Default = 0,
    DefaultMemory = 1,
    DefaultHearing = 2,
    Melody = 3,
    Rhythm = 4,
    MelodyMemory = 5,
    RhythmMemory = 6,
    MelodyHearing = 7,
    RhythmHearing = 8,
    MelodyMastery = 9,
    MelodySpeed = 10,
    ExerciseSpeed = 11,
    RhythmSpeed = 12,
    MelodySuperSpeed = 13,
    RhythmSuperSpeed = 14,
    RhythmMastery = 15,
    ExerciseSuperSpeed = 16,
}
