using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>XP and streaks after a run, and which of them deserve a notice. Everything is decided before the first notice appears.</summary>
internal sealed record NoticePlan
{
    /// <summary>A day with fewer XP is never a record.</summary>
    public const int SmallestRecord = 250;

    /// <summary>The goal bar doesn't appear for gains up to this.</summary>
    private const int Unnoticed = 2;

    /// <summary>Today's XP.</summary>
    public required int Day { get; init; }

    /// <summary>The XP earned since the last notice.</summary>
    public required int Added { get; init; }

    public required int Week { get; init; }

    public required int WeekGoal { get; init; }

    /// <summary>The most XP in one day so far.</summary>
    public required int Record { get; init; }

    /// <summary>The record was already broken before the last run, so the player knows.</summary>
    public bool HasSeenRecord { get; init; }

    public bool HasReachedDayGoal { get; init; }

    /// <summary>The player sees fewer notices.</summary>
    public bool IsShort { get; init; }

    public bool ShowsRecord => Added >= 1 && Day >= Record && Day - Added < Record && !HasSeenRecord;

    public bool ShowsWeekGoal => Week >= WeekGoal && Week - Added < WeekGoal;

    public bool ShowsBar => !IsShort && (ShowsRecord || Added > Unnoticed);

    /// <summary>The first milestone that this run has reached, or null. The very first one gets no notice, because it is the daily goal.</summary>
    public int? Milestone => VadPlayerPrefs.experienceStarMilestones.Where(milestone => milestone > Day - Added && milestone <= Day).Select(milestone => (int?)milestone).FirstOrDefault();

    public bool ShowsMilestone => Milestone > VadPlayerPrefs.experienceStarMilestones[0];

    /// <summary>The next milestone or the record, whichever is closer.</summary>
    public int BarTarget
    {
        get
        {
            var before = Day - Added;
            var next = VadPlayerPrefs.experienceStarMilestones.FirstOrDefault(milestone => milestone > before, Math.Max(Record, VadPlayerPrefs.experienceStarMilestones[^1]));
            return Record < next && before < Record ? Record : next;
        }
    }

    /// <summary>Creates the plan from the current values.</summary>
    /// <param name="record">The most XP in one day, without those just earned.</param>
    /// <param name="hasSeenRecord">The record was already broken before.</param>
    public static NoticePlan Make(int record, bool hasSeenRecord)
    {
        var day = VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0);
        return new NoticePlan
        {
            Day = day,
            // After midnight, all XP are new.
            Added = day < GameInfo.lastShownDailyGoalProgress ? day : day - GameInfo.lastShownDailyGoalProgress,
            Week = VadPlayerPrefs.GetWeeklyGoalProgressWeeksAgo(0),
            WeekGoal = VadPlayerPrefs.GetWeeklyGoalXP(),
            // If today has already broken the record, its own XP aren't one to beat.
            Record = hasSeenRecord ? SmallestRecord : Math.Max(record, SmallestRecord),
            HasSeenRecord = hasSeenRecord,
            // It may have been reached yesterday, in a run that ended without notices.
            HasReachedDayGoal = GameInfo.hasReachedDailyGoal && day >= VadPlayerPrefs.dailyGoalXP,
            IsShort = VadPlayerPrefs.ABTestLessGameTransitions(),
        };
    }
}
