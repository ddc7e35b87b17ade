/*
 * Maps each badge type to its localization keys and a small rank, and turns those keys into
 * finished sentences. AchievementObject looks up its entry once with Of, then calls the text
 * methods in its constructor and keeps the resulting strings, while Priority is read again
 * whenever badges are ranked. The table is static and never changed after it is built, so all
 * badges of a type share one entry.
 */
using Quenta.Foundation;

namespace Quenta.Profile;

/// <summary>The text keys of a badge, and its rank among badges of the same level.</summary>
internal sealed record AchievementTexts(int Priority, string TitleKey, string DescriptionKey, string EarnedKey, string ShareKey)
{
    private static readonly AchievementTexts None = new(0, "", "", "", "");

    /// <summary>
    /// Ranks must stay below 1000, because AchievementObject adds 1000 per level: Share at level 2
    /// has 2001 and so precedes TotalXP at level 1 with 1012.
    /// </summary>
    private static readonly Dictionary<AchievementBadgeType, AchievementTexts> All = new()
    {
        [AchievementBadgeType.TotalXP] = new(12, "TOTAL_XP_TITLE", "TOTAL_XP_DESCRIPTION", "TOTAL_XP_EARNED", "TOTAL_XP_SHARE"),
        [AchievementBadgeType.DayXP] = new(11, "DAY_XP_TITLE", "DAY_XP_DESCRIPTION", "DAY_XP_EARNED", "DAY_XP_SHARE"),
        [AchievementBadgeType.DayStreak] = new(10, "DAY_STREAK_TITLE", "DAY_STREAK_DESCRIPTION", "DAY_STREAK_EARNED", "DAY_STREAK_SHARE"),
        [AchievementBadgeType.DayGoal] = new(9, "DAY_GOAL_TITLE", "DAY_GOAL_DESCRIPTION", "DAY_GOAL_EARNED", "DAY_GOAL_SHARE"),
        [AchievementBadgeType.SongsComplete] = new(8, "SONGS_COMPLETE_TITLE", "SONGS_COMPLETE_DESCRIPTION", "SONGS_COMPLETE_EARNED", "SONGS_COMPLETE_SHARE"),
        [AchievementBadgeType.SongsGood] = new(7, "SONGS_GOOD_TITLE", "SONGS_GOOD_DESCRIPTION", "SONGS_GOOD_EARNED", "SONGS_GOOD_SHARE"),
        [AchievementBadgeType.SongsGreat] = new(6, "SONGS_GREAT_TITLE", "SONGS_GREAT_DESCRIPTION", "SONGS_GREAT_EARNED", "SONGS_GREAT_SHARE"),
        [AchievementBadgeType.SongsMaxSpeed] = new(5, "SONGS_SPEED_TITLE", "SONGS_SPEED_DESCRIPTION", "SONGS_SPEED_EARNED", "SONGS_SPEED_SHARE"),
        [AchievementBadgeType.Chords] = new(4, "CHORDS_BADGE_TITLE", "CHORDS_BADGE_DESCRIPTION", "CHORDS_BADGE_EARNED", "CHORDS_BADGE_SHARE"),
        [AchievementBadgeType.Scales] = new(3, "SCALES_BADGE_TITLE", "SCALES_BADGE_DESCRIPTION", "SCALES_BADGE_EARNED", "SCALES_BADGE_SHARE"),
        [AchievementBadgeType.Fretboard] = new(1, "FRETBOARD_BADGE_TITLE", "FRETBOARD_BADGE_DESCRIPTION", "", ""),
        [AchievementBadgeType.EarTraining] = new(1, "EAR_BADGE_TITLE", "EAR_BADGE_DESCRIPTION", "", ""),
        [AchievementBadgeType.RhythmRiff] = new(1, "RHYTHM_RIFF_BADGE_TITLE", "FRETBOARD_RHYTHM_RIFF_DESCRIPTION", "", ""),
        [AchievementBadgeType.MelodyRiff] = new(1, "MELODY_RIFF_BADGE_TITLE", "FRETBOARD_MELODY_RIFF_DESCRIPTION", "", ""),
        [AchievementBadgeType.Monthly] = new(2, MonthsKey, "MONTHLY_BADGE_DESCRIPTION", "MONTHLY_BADGE_EARNED", "MONTHLY_BADGE_SHARE"),
        [AchievementBadgeType.Share] = new(1, "COMMUNITY_BADGE_TITLE", "COMMUNITY_BADGE_DESCRIPTION", "COMMUNITY_BADGE_EARNED", "COMMUNITY_BADGE_SHARE"),
    };

    /// <summary>
    /// A marker that Title compares with, not a key that it looks up.
    /// </summary>
    private const string MonthsKey = "MONTHS";

    /// <summary>
    /// A type without an entry, such as AchievementBadgeType.None, gets the shared None entry with
    /// rank 0, so callers never receive null.
    /// </summary>
    public static AchievementTexts Of(AchievementBadgeType type) => All.GetValueOrDefault(type, None);

    /// <summary>The monthly badge is named after the current month.</summary>
    public string Title() => TitleKey == MonthsKey ? Localized.MonthName(VadDate.Now().Month) : Localized.String(TitleKey);

    /// <summary>
    /// The goal is the threshold of the next level, or of the last one once all are reached.
    /// </summary>
    public string Description(int goal) => Localized.StringForCount(DescriptionKey, "", goal);

    /// <summary>
    /// Takes the threshold of the current level, not the player's exact value: with levels 10 and
    /// 50 and a progress of 30, this gets 10 and Description gets 50. Before the first level it is
    /// 0.
    /// </summary>
    public string Earned(int reached) => Localized.StringForCount(EarnedKey, "", reached);

    public string Share(int reached) => Localized.StringForCount(ShareKey, "", reached);
}
