/*
 * Saves what a run has earned, compares it with a snapshot from before the run, and plays the
 * resulting notices as one coroutine in a fixed order. DidBecomeActive takes the snapshot, so it
 * has to come before the run. Most steps pause, cheer, bring in the goal bar, show their card,
 * wait until it is read and hide it. They share the flags for the first card, the sound and the
 * player's key press, and a single goal bar that stays across cards. Afterwards, the caller can
 * look up whether the player wants to leave or practice.
 */
using System.Collections;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Profile;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>Shows the notices between two runs, one after another, on top of the blurred highway. All endings of a run use it.</summary>
public sealed class EndOfRun : View, IShowsPlayerData
{
    private const double BetweenNotices = .35;
    /// <summary>
    /// This and the next two are the longest waits in seconds; Enter or a click ends them sooner.
    /// </summary>
    private const double Read = 1.5;
    private const double ReadTimeUp = 3;
    private const double ReadAdvice = 12;

    private readonly PlayFailedTransition _failed = new();
    private readonly TimeUpTransition _timeUp = new();
    private readonly SongProgressTransition _progress = new();
    private readonly DailyGoalCompleteTransition _goal = new();
    private readonly XPRecordTransition _record = new();
    private readonly ExperienceGainedTransition _milestone = new();
    private readonly BadgeTransition _badge = new();
    private readonly UserLevelStar _levelStar = new();
    private readonly DailyGoalProgressTransitionBar _bar = new();
    private readonly AudioSource _source;
    private readonly AudioClip? _completed = Sounds.Read("sounds/effects/complete.ogg");
    private readonly AudioClip? _reached = Sounds.Read("sounds/effects/goal.ogg");

    /// <summary>
    /// Keeps the record notice away: the record is too small, today has already reached it, or the
    /// notice has been shown.
    /// </summary>
    private bool _hasSeenRecord;
    private AchievementObject[] _achievements = [];
    /// <summary>
    /// Null until the first snapshot. Without an earlier level there is no rise to celebrate.
    /// </summary>
    private UserLevel? _level;
    private (int Completed, int Total) _levelUp;

    // State of the current series of notices
    private bool _isFirst;
    /// <summary>
    /// Several goals can be reached at once, but their sound plays once per series.
    /// </summary>
    private bool _hasCheered;

    /// <summary>The player has pressed Enter or clicked, so the current card needn't wait any longer.</summary>
    private bool _isRead;

    public EndOfRun()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _source = Own(new AudioSource());
        // These two notices also wait on their own, and the same key press has to end those waits.
        _goal.Reading = _levelStar.Reading = UntilRead;
        // Each button ends the wait in Failure. Restart sets no wish, so it has the same outcome
        // as letting the time run out.
        _failed.RestartPressed = () => _isRead = true;
        _failed.PracticePressed = () => _isRead = WantsPractice = true;
        _failed.ExitPressed = () => _isRead = WantsExit = true;
        Children = [_failed, _timeUp, _progress, _goal, _record, _milestone, _badge, _levelStar, _bar];
    }

    /// <summary>The player has lost a run, and wants to leave.</summary>
    public bool WantsExit { get; private set; }

    /// <summary>The player has lost a run, and wants to practice the piece first.</summary>
    public bool WantsPractice { get; private set; }

    /// <summary>
    /// Whether a series is running is stored in TakesPointer itself, so the view takes clicks just
    /// for that time.
    /// </summary>
    public bool isShowingTransitionNotifications { get => TakesPointer; private set => TakesPointer = value; }

    /// <summary>Call it before a run.</summary>
    public void DidBecomeActive()
    {
        RememberProgress();
        WantsExit = WantsPractice = false;
        // BringBarIn does nothing while the bar is active, so a bar left over would be missing
        // from the next series.
        _bar.Active = false;
    }

    /// <summary>Results from the player's other machines may arrive during a run, but aren't its news.</summary>
    void IShowsPlayerData.Refresh()
    {
        // During a series, a new snapshot would replace the old level before the end of the series
        // compares it, and the star would be lost.
        if (!isShowingTransitionNotifications) RememberProgress();
    }

    /// <summary>Converts the playing time to XP and saves it. Then shows all notices.</summary>
    public IEnumerator ShowTransitionNotificationsIfNeeded(RunReport report)
    {
        if (isShowingTransitionNotifications) yield break;
        isShowingTransitionNotifications = _isFirst = true;
        _hasCheered = _isRead = false;
        try
        {
            // Read before saving, so that the plan is measured against the record from before this
            // run.
            var record = GameInfo.maxXP;
            PlayTime.SaveTotalPlaytimeAndXPToDisk(report.EarnsXP, report.Setup);
            var plan = NoticePlan.Make(record, _hasSeenRecord);
            // A short plan may never bring in the bar, which would otherwise note the XP as shown.
            if (plan.IsShort) GameInfo.lastShownDailyGoalProgress = plan.Day;
            var level = VadPlayerPrefs.GetUserStarLevel();
            // Has to come before the next line, which replaces the old achievements that this one
            // compares with.
            var risen = AchievementsListProvider.GetLeveledUpAchievements(_achievements);
            _achievements = AchievementsListProvider.GetAchievements();
            // If no earlier level is known, the current one stands for both, so no rise is
            // reported.
            RunNews.Tell(plan, report.Setup, _level ?? level, level, hasNewBadge: risen.Length > 0);

            if (report.LostAt is { } place) yield return Failure(place, report);
            if (report.TimeIsUpAt is { } reached) yield return TimeIsUp(reached, report.TimeIsUpHelp);
            if (report.CurrentProgress is { } current) yield return Progress(current, report, plan);
            if (plan.HasReachedDayGoal) yield return DayGoal(plan);
            if (plan.ShowsRecord) yield return Record(plan);
            if (plan.ShowsMilestone) yield return Milestone(plan);
            if (plan.ShowsWeekGoal) yield return WeekGoal(plan);
            if (risen.Length > 0) yield return Badges(risen, plan);
            if (report.NextSongProgress is { } next) yield return Next(next, report, plan);
            // The last chance for the bar if no card has brought it in. A gain of 9 XP is too
            // small for that, 10 is enough, provided that the plan shows a bar.
            if (plan.Added > 9) yield return BringBarIn(plan);
            yield return _bar.Hide();
            // Compares with the level of the snapshot. It is replaced afterwards, so a second
            // series in the same run, as after each exercise of a training, doesn't celebrate it
            // again.
            if (_level is { } before && before.total < level.total) yield return _levelStar.Animate(level);
            _level = level;
        }
        finally
        {
            // Also runs if a notice throws. Otherwise the flag would stay set, and each later call
            // would return at once without saving.
            isShowingTransitionNotifications = false;
        }
    }

    /// <summary>Only what is new after this will be shown.</summary>
    private void RememberProgress()
    {
        var (today, record) = (VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0), VadPlayerPrefs.GetMergedUserDataSummary().maxXPInOneDay);
        GameInfo.lastShownDailyGoalProgress = today;
        // With a record of 300 that is above the smallest one, 300 XP today mean that it has been
        // seen; 120 XP today leave the notice open.
        _hasSeenRecord = record <= NoticePlan.SmallestRecord || today >= record;
        _achievements = AchievementsListProvider.GetAchievements();
        _level = VadPlayerPrefs.GetUserStarLevel();
        _levelUp = LevelUp.getLevelUpProgress();
    }

    /// <summary>
    /// The assignment comes last, so it happens just for a fresh press of Enter during a series,
    /// and then also reports the key as used. Repeats are left out, or holding the key would skip
    /// card after card.
    /// </summary>
    protected override bool OnKey(KeyPress key) => isShowingTransitionNotifications && key is { Key: Key.Enter, IsRepeat: false } && (_isRead = true);

    /// <summary>
    /// Outside a series this yields false, so the click isn't used.
    /// </summary>
    protected override bool OnPointerDown(Pointer pointer) => _isRead = isShowingTransitionNotifications;

    private IEnumerator Failure(float place, RunReport report)
    {
        // Its buttons can be reached by the Tab key.
        _failed.TrapsFocus = true;
        yield return _failed.Show(place, report);
        // If the player does nothing, the series goes on after this time with both wishes unset.
        yield return UntilRead(ReadAdvice);
        _failed.TrapsFocus = false;
        yield return Leave(_failed);
    }

    private IEnumerator TimeIsUp(float reached, string help)
    {
        yield return _timeUp.Show(reached, help);
        yield return UntilRead(ReadTimeUp);
        yield return Leave(_timeUp);
    }

    /// <summary>Shows the progress of a piece. A completed one only gets a sound, because the results follow.</summary>
    private IEnumerator Progress(SongProgressInfo info, RunReport report, NoticePlan plan)
    {
        var isComplete = info.toProgress >= info.maxProgress;
        // With a short plan, 1 of 1 or 100 of 100 passes without card and sound; 3 of 3 doesn't
        // count as quiet.
        var isQuiet = isComplete && plan.IsShort && info.toProgress is (100 or 1);
        // The sound takes the place of the card. Normal drills, runs with a band and automatic
        // starts are left out.
        var cheers = isComplete && !isQuiet && !NavigationInfo.LetsGoAutoStart && !report.HasBand && info is not { playMode: PlayMode.Drill, playType: PlayType.Normal };
        if (cheers) _source.PlayOneShot(_completed);
        if (isComplete) RunNews.TellOfChallenge("challenge_completed", info, report);
        if (info.playMode == PlayMode.Drill) RunNews.TellOfChallenge("challenge_part_completed", info, report);
        VadFirebase.SetUserProperty("last_completed_challenge", $"{info.annotationId}_{info.playMode}");

        // After a piece with a single drill, the notice of the next piece is enough.
        var leadsOn = report.NextSongProgress is not null && info is { playMode: PlayMode.Drill, toProgress: 1, maxProgress: 1 };
        // A completed level is shown even where the piece itself would stay quiet. The early exit
        // below skips Leave, so the next notice still counts as the first and comes without a
        // pause.
        if (TakeLevelUp() is { } levelUp) yield return _progress.ShowWithProgressInfo(levelUp, report.Setup, playAudioClip: !cheers);
        else if (isQuiet || leadsOn || cheers || NavigationInfo.LetsGoAutoStart) yield break;
        else yield return _progress.ShowWithProgressInfo(info, report.Setup, playAudioClip: !cheers);
        // Noted before the bar may come in. Its entry already takes at least .8 seconds, during
        // which the card can be read, so half a second more is enough.
        var hadBar = _bar.Active;
        yield return BringBarIn(plan);
        yield return UntilRead(_bar.Active && !hadBar ? .5 : 1);
        yield return Leave(_progress);
        yield return Wait.Seconds(.2);
    }

    private IEnumerator DayGoal(NoticePlan plan)
    {
        VadFirebase.LogEvent("daily_goal");
        GameInfo.hasReachedDailyGoal = false;
        yield return Lead();
        // The bar counts up before the card appears, so the player first sees the goal being
        // reached.
        yield return BringBarIn(plan);
        Cheer();
        yield return _goal.ShowDailyGoal(VadPlayerPrefs.GetCurrentDailyGoalStreak());
        yield return UntilRead(Read);
        yield return Leave(_goal);
    }

    private IEnumerator Record(NoticePlan plan)
    {
        // Set here so that a later series before the next snapshot doesn't announce the record
        // again.
        _hasSeenRecord = true;
        yield return Lead();
        Cheer();
        yield return _record.Show(plan.Day);
        yield return Wait.Seconds(.5);
        yield return BringBarIn(plan);
        yield return UntilRead(Read);
        yield return Leave(_record);
    }

    private IEnumerator Milestone(NoticePlan plan)
    {
        yield return Lead();
        // The bar comes even if the plan wouldn't show it by itself, except in a short plan.
        yield return BringBarIn(plan, always: true);
        Cheer();
        // Relies on the plan having a milestone whenever ShowsMilestone is true.
        yield return _milestone.ShowWithExperience(plan.Milestone!.Value);
        yield return UntilRead(Read);
        yield return Leave(_milestone);
    }

    private IEnumerator WeekGoal(NoticePlan plan)
    {
        yield return Lead();
        Cheer();
        yield return BringBarIn(plan, always: true);
        // Uses the same card as the daily goal, which has to be hidden by then; DayGoal waits for
        // that.
        yield return _goal.ShowWeeklyGoal(VadPlayerPrefs.GetCurrentWeeklyGoalStreak());
        yield return UntilRead(Read);
        yield return Leave(_goal);
    }

    private IEnumerator Badges(AchievementObject[] risen, NoticePlan plan)
    {
        yield return Lead();
        Cheer();
        yield return BringBarIn(plan);
        yield return _badge.Show(risen);
        yield return UntilRead(Read);
        yield return Leave(_badge);
    }

    private IEnumerator Next(SongProgressInfo next, RunReport report, NoticePlan plan)
    {
        yield return Lead();
        // Reuses the card of Progress, which has been hidden before this step starts.
        yield return _progress.ShowNextWithProgressInfo(next, report.Setup);
        yield return UntilRead(1);
        yield return BringBarIn(plan);
        yield return Leave(_progress);
    }

    /// <summary>Shows the goal bar once, with the first notice that has room for it. It stays until the last notice is gone.</summary>
    private IEnumerator BringBarIn(NoticePlan plan, bool always = false)
    {
        // For example, a plan that is not short and shows no bar gets one from Milestone, but none
        // from Badges.
        if (_bar.Active || !(plan.ShowsBar || (always && !plan.IsShort))) yield break;
        GameInfo.lastShownDailyGoalProgress = plan.Day;
        // Passes the streak after the run. The bar itself takes one off until the counted XP pass
        // the daily goal.
        yield return _bar.Show(new GoalProgress(plan.Added, plan.Day, plan.Week, VadPlayerPrefs.GetCurrentDailyGoalStreak(), plan.BarTarget));
    }

    /// <summary>A short break between two notices.</summary>
    private Wait Lead() => Wait.Seconds(_isFirst ? 0 : BetweenNotices);

    /// <summary>
    /// The flag stays set until Leave, so one press also skips the later waits of the same card. If
    /// it is already set, the wait is over at once. Plain waits in seconds aren't affected.
    /// </summary>
    private Wait UntilRead(double seconds)
    {
        var end = FrameTime.Now + seconds;
        return Wait.Until(() => _isRead || FrameTime.Now >= end);
    }

    private IEnumerator Leave(PassingNotice notice)
    {
        // This method is no iterator, so the flags are reset at the call, before the card starts
        // to hide.
        _isFirst = _isRead = false;
        return notice.AnimateHide();
    }

    private void Cheer()
    {
        if (!_hasCheered) _source.PlayOneShot(_reached);
        _hasCheered = true;
    }

    /// <summary>If the challenge completes a level of the course, returns the progress of that level.</summary>
    private SongProgressInfo? TakeLevelUp()
    {
        if (LevelUp.GetLevelUpLesson() is not { } lesson) return null;
        // The stored progress moves on even if no card results, so the same step isn't reported
        // twice.
        var before = _levelUp;
        var (value, max) = _levelUp = LevelUp.getLevelUpProgress();
        // From 3 of 8 to 4 of 8 gives a card that starts at 3. An unchanged 3 gives none, and
        // neither does 8 of 8. A jump from 2 to 4 also shows just the last step, from 3.
        return value > before.Completed && value < max
            ? new SongProgressInfo("level_up", "", PlayMode.Drill, PlayType.Normal, value - 1, value, value - 1, max, isPercentage: false, level: lesson.level)
            : null;
    }
}
