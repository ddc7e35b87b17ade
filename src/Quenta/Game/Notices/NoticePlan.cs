using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>XP and streaks after a run, and which of them are worth a notice. Decided at once, before any of it is shown.</summary>
internal sealed record NoticePlan
{
    /// <summary>No day below this is a record.</summary>
    public const int SmallestRecord = 250;

    /// <summary>Gains that small don't bring the goal bar in.</summary>
    private const int Unnoticed = 2;

    /// <summary>Today's XP.</summary>
    public required int Day { get; init; }

    /// <summary>How many of them are new since the last notice.</summary>
    public required int Added { get; init; }

    public required int Week { get; init; }

    public required int WeekGoal { get; init; }

    /// <summary>Most XP in one day so far.</summary>
    public required int Record { get; init; }

    /// <summary>The record was broken before today's last run, so that is known already.</summary>
    public bool HasSeenRecord { get; init; }

    public bool HasReachedDayGoal { get; init; }

    /// <summary>The player sees fewer notices.</summary>
    public bool IsShort { get; init; }

    public bool ShowsRecord => Added >= 1 && Day >= Record && Day - Added < Record && !HasSeenRecord;

    public bool ShowsWeekGoal => Week >= WeekGoal && Week - Added < WeekGoal;

    public bool ShowsBar => !IsShort && (ShowsRecord || Added > Unnoticed);

    /// <summary>The first milestone that was passed, or none. Nobody is told of the first one, which is the goal of the day.</summary>
    public int? Milestone => VadPlayerPrefs.experienceStarMilestones.Where(milestone => milestone > Day - Added && milestone <= Day).Select(milestone => (int?)milestone).FirstOrDefault();

    public bool ShowsMilestone => Milestone > VadPlayerPrefs.experienceStarMilestones[0];

    /// <summary>The bar fills towards the next milestone or the record, whichever is nearer.</summary>
    public int BarTarget
    {
        get
        {
            var before = Day - Added;
            var next = VadPlayerPrefs.experienceStarMilestones.FirstOrDefault(milestone => milestone > before, Math.Max(Record, VadPlayerPrefs.experienceStarMilestones[^1]));
            return Record < next && before < Record ? Record : next;
        }
    }

    /// <summary>How things stand now.</summary>
    /// <param name="record">Most XP in one day, without what was earned just now.</param>
    /// <param name="hasSeenRecord">It was broken before.</param>
    public static NoticePlan Make(int record, bool hasSeenRecord)
    {
        var day = VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0);
        return new NoticePlan
        {
            Day = day,
            // After midnight all of it is new.
            Added = day < GameInfo.lastShownDailyGoalProgress ? day : day - GameInfo.lastShownDailyGoalProgress,
            Week = VadPlayerPrefs.GetWeeklyGoalProgressWeeksAgo(0),
            WeekGoal = VadPlayerPrefs.GetWeeklyGoalXP(),
            Record = Math.Max(record, SmallestRecord),
            HasSeenRecord = hasSeenRecord,
            HasReachedDayGoal = GameInfo.hasReachedDailyGoal,
            IsShort = VadPlayerPrefs.ABTestLessGameTransitions(),
        };
    }
}
