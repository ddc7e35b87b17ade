/*
 * Turns the player's numbers into badges: a picture kind, a number, a caption, two sentences and
 * the values for the statistics. The factories for streaks, play time, level and XP fix the kind
 * themselves, while Of takes it from KindOf, which depends on the achievement's level and type.
 * Every badge passes through the same constructor, where the sentence for others is adapted to the
 * instrument. Type, Kind and Number stay separate because the kind and number choose the picture
 * and its page, while the type feeds the statistics.
 */
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Profile;

/// <summary>A badge as it is displayed and shared.</summary>
/// <param name="Caption">What the number counts, such as "days in a row".</param>
/// <param name="Earned">The sentence to the player.</param>
/// <param name="Said">The player's sentence to others.</param>
public sealed record Badge(ShareType Type, BadgeKind Kind, int Number, string Caption, string Earned, string Said)
{
    // The texts mention the guitar: "… in Quenta guitar!"
    public string Said { get; } = GameInfo.currentInstrument == Instrument.Piano ? Said.Replace("guitar", "piano") : Said;

    /// <summary>For the statistics.</summary>
    public string Identifier { get; private init; } = Type.ToString();

    /// <summary>For the statistics.</summary>
    public string Value { get; private init; } = $"{Number}";

    /// <summary>
    /// Of the factories here, only Of can give the kind Empty. CurrentDailyGoalStreak(0) still has
    /// the kind Streak and counts as earned, so ShelfEntry tests the number instead.
    /// </summary>
    public bool IsEarned => Kind != BadgeKind.Empty;

    /// <summary>
    /// The caption holds only the words, such as "days in a row", because the number is handed to
    /// the picture separately.
    /// </summary>
    public static Badge CurrentDailyGoalStreak(int days) => new(ShareType.CurrentDailyGoalStreak, BadgeKind.Streak, days, DaysInARow(days),
        Localized.StringForCount("CURRENT_STREAK_BADGE_EARNED", "You are on day {0} of your daily goal streak!", days),
        Localized.StringForCount("CURRENT_STREAK_BADGE_SHARE", "I am on day {0} of my daily goal streak in Quenta guitar!", days));

    /// <summary>
    /// Has the same kind and caption as the current streak, so equal lengths share a picture name:
    /// 7 days give "streak_007" for both. Only the type and the sentences tell them apart.
    /// </summary>
    public static Badge LongestDailyGoalStreak(int days) => new(ShareType.LongestDailyGoalStreak, BadgeKind.Streak, days, DaysInARow(days),
        Localized.StringForCount("LONGEST_STREAK_BADGE_EARNED", "Your longest daily goal streak is {0} [day,days]!", days),
        Localized.StringForCount("LONGEST_STREAK_BADGE_SHARE", "My longest daily goal streak in Quenta guitar is {0} [day,days]!", days));

    /// <summary>
    /// The kind Week keeps these apart from day streaks: 4 weeks lead to "wg_streak_004", not
    /// "streak_004".
    /// </summary>
    public static Badge CurrentWeeklyGoalStreak(int weeks) => new(ShareType.CurrentWeeklyGoalStreak, BadgeKind.Week, weeks, WeeklyGoals(weeks),
        Localized.StringForCount("WEEKLY_GOAL_COMPLETE_STREAK", "You're on a {0} week streak!", weeks),
        Localized.StringForCount("CURRENT_WEEK_STREAK_BADGE_SHARE", "I am on week {0} of my weekly goal streak in Quenta guitar!", weeks));

    public static Badge LongestWeeklyGoalStreak(int weeks) => new(ShareType.LongestWeeklyGoalStreak, BadgeKind.Week, weeks, WeeklyGoals(weeks),
        Localized.StringForCount("LONGEST_WEEK_STREAK_BADGE_EARNED", "Your longest weekly goal streak is {0} [week,weeks]!", weeks),
        Localized.StringForCount("LONGEST_WEEK_STREAK_BADGE_SHARE", "My longest weekly goal streak in Quenta guitar is {0} [week,weeks]!", weeks));

    /// <summary>Shows full hours.</summary>
    public static Badge GameTime(float seconds) => new(ShareType.GameTime, BadgeKind.Time, (int)seconds / 3600, Localized.StringForCount("BADGE_HOURS_PLAYED", "[hour,hours] played", (int)seconds / 3600),
        Localized.Format("GAME_TIME_BADGE_EARNED", "You have {0} of active play time!", PlayTimeText((int)seconds)),
        Localized.Format("GAME_TIME_BADGE_SHARE", "I have {0} of active play time in Quenta guitar!", PlayTimeText((int)seconds)));

    public static Badge PlayerLevel(int level) => new(ShareType.PlayerLevel, BadgeKind.Level, level, Localized.String("BADGE_PLAYER_LEVEL", "player level"),
        Localized.Format("PLAYER_LEVEL_BADGE_EARNED", "Your player level is {0}!", level),
        Localized.Format("PLAYER_LEVEL_BADGE_SHARE", "I have reached player level {0} in Quenta guitar!", level));

    /// <summary>A milestone for one day, such as 250.</summary>
    public static Badge DayXP(int milestone) =>
        OfXP(ShareType.Achievement, BadgeKind.XP, milestone, Localized.String("BADGE_DAY_XP", "XP in one day")) with { Value = $"xp_{milestone}" };

    /// <summary>
    /// Shares its sentences with DayXP, but keeps the default statistics values, so a record of 350
    /// is reported as "MaxXP" with "350", where DayXP(250) reports "Achievement" with "xp_250".
    /// </summary>
    public static Badge MaxXP(int xp) => OfXP(ShareType.MaxXP, BadgeKind.Record, xp, Localized.String("BADGE_XP_RECORD", "XP record"));

    public static Badge TotalXP(int xp) => new(ShareType.TotalXP, BadgeKind.Total, xp, Localized.String("STATS_TOTAL_XP_TITLE", "Total XP"),
        Localized.StringForCount("TOTAL_XP_EARNED", "You have earned {0} XP!", xp),
        Localized.StringForCount("TOTAL_XP_SHARE", "I reached {0} XP in Quenta guitar!", xp));

    /// <summary>A badge that isn't earned yet says what to do for it.</summary>
    public static Badge Of(AchievementObject achievement) => new(ShareType.Achievement, KindOf(achievement),
        achievement.badgeType == AchievementBadgeType.Monthly ? VadDate.Now().Month : achievement.currentLevel, achievement.title,
        achievement.currentLevel > 0 ? achievement.achievedDescription : $"{Localized.String("BADGE_GET_DESCRIPTION", "To get this badge:")}\n{achievement.description}",
        achievement.shareDescription)
    {
        Identifier = achievement.badgeType.ToString(), Value = $"{achievement.currentLevel}",
    };

    /// <summary>"1h 2m", or "2m 5s" for less than an hour.</summary>
    public static string PlayTimeText(int seconds)
    {
        // The order is seconds, minutes, hours, so the hour's sign is the last one, with index 2.
        // A translation has to keep that order.
        var signs = Localized.String("TIMESIGNS", "s,m,h").Split(',');
        // A translation without exactly three signs is replaced as a whole, because the indexes
        // below would otherwise fail or pick the wrong sign.
        if (signs.Length != 3) signs = ["s", "m", "h"];
        // 3725 seconds give 3725 / 3600 = 1 and 62 % 60 = 2, so "1h 2m", and the remaining 5
        // seconds are dropped. 125 seconds give "2m 5s", and 0 gives "0m 0s".
        return seconds >= 3600
            ? $"{seconds / 3600}{signs[2]} {seconds / 60 % 60}{signs[1]}"
            : $"{seconds / 60}{signs[1]} {seconds % 60}{signs[0]}";
    }

    /// <summary>
    /// The common part of DayXP and MaxXP. A copy made using "with" doesn't run the property
    /// initializers again, so DayXP has to set Value itself, and changing Number in such a copy
    /// would leave the old Value.
    /// </summary>
    private static Badge OfXP(ShareType type, BadgeKind kind, int xp, string caption) => new(type, kind, xp, caption,
        Localized.StringForCount("DAY_XP_EARNED", "You have earned {0} XP in one day!", xp),
        Localized.StringForCount("DAY_XP_SHARE", "I earned {0} XP in one day in Quenta guitar!", xp));

    private static string DaysInARow(int days) => Localized.StringForCount("BADGE_DAY_STREAK", "[day,days] in a row", days);

    private static string WeeklyGoals(int weeks) => Localized.StringForCount("BADGE_WEEK_STREAK", "weekly [goal,goals]", weeks);

    /// <summary>
    /// The level is tested before the type, so a badge at level 0 is Empty whatever it is for,
    /// matching the "To get this badge" text in Of. The test can't use the badge's number, because
    /// Monthly has the month there. A type without a case also becomes Empty, even at a higher
    /// level, so a new type needs a line here.
    /// </summary>
    private static BadgeKind KindOf(AchievementObject achievement) => achievement.currentLevel == 0 ? BadgeKind.Empty : achievement.badgeType switch
    {
        AchievementBadgeType.TotalXP => BadgeKind.Legend,
        AchievementBadgeType.DayXP => BadgeKind.Shredder,
        AchievementBadgeType.DayStreak => BadgeKind.Enthusiast,
        AchievementBadgeType.DayGoal => BadgeKind.Journeyman,
        AchievementBadgeType.SongsComplete => BadgeKind.Musician,
        AchievementBadgeType.SongsGood => BadgeKind.Master,
        AchievementBadgeType.SongsGreat => BadgeKind.Perfectionist,
        AchievementBadgeType.SongsMaxSpeed => BadgeKind.Speedster,
        AchievementBadgeType.Chords => BadgeKind.Chords,
        AchievementBadgeType.Scales => BadgeKind.Scales,
        AchievementBadgeType.Fretboard => BadgeKind.Fretboard,
        AchievementBadgeType.EarTraining => BadgeKind.Ear,
        AchievementBadgeType.RhythmRiff => BadgeKind.RiffRhythm,
        AchievementBadgeType.MelodyRiff => BadgeKind.RiffMelody,
        AchievementBadgeType.Monthly => BadgeKind.Month,
        AchievementBadgeType.Share => BadgeKind.Community,
        _ => BadgeKind.Empty,
    };
}
