namespace Quenta.Profile;

/// <summary>What a badge is awarded for. <see cref="AchievementsListProvider"/> lists those that players can earn.</summary>
public enum AchievementBadgeType
{
    None,
    TotalXP,
    DayXP,
    DayStreak,
    DayGoal,
    SongsComplete,
    SongsGood,
    SongsGreat,
    SongsMaxSpeed,
    Chords,
    Scales,
    Fretboard,
    EarTraining,
    RhythmRiff,
    MelodyRiff,

    /// <summary>Daily goals in the current month.</summary>
    Monthly,

    /// <summary>Days on which the player shared a badge.</summary>
    Share,
}
