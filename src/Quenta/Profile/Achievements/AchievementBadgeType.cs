namespace Quenta.Profile;

/// <summary>What a badge is given for. <see cref="AchievementsListProvider"/> says which of them can be earned.</summary>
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

    /// <summary>Daily goals of the current month.</summary>
    Monthly,

    /// <summary>Days on which a badge was shared.</summary>
    Share,
}
