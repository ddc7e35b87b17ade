/*
 * Plays a list of notices in turn and then hides itself. OfRun and OfNoRun each build pairs of a
 * notice view and a function that makes the coroutine to show it. The constructor puts the views
 * into the content, ShowAnimated starts PassBy, and PassBy works through the pairs in order. The
 * functions are called only when their turn comes, so one view can serve several pairs with
 * different content.
 */
using System.Collections;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Tester;

/// <summary>Shows notices one after the other, each for a moment.</summary>
internal sealed class NoticesPopup : VadPopup
{
    /// <summary>
    /// The view stands beside its function because PassBy needs it again to hide what the function
    /// has shown.
    /// </summary>
    private readonly (PassingNotice Notice, Func<IEnumerator> Show)[] _notices;

    /// <param name="others">Other views that some of the notices need.</param>
    private NoticesPopup(View[] others, params (PassingNotice Notice, Func<IEnumerator> Show)[] notices)
    {
        _notices = notices;
        animationMode = VadPopupAnimationMode.Alpha;
        // A view that serves several pairs, as mode does three times in OfRun, must become a child
        // only once, hence Distinct.
        ContentView = new View { Anchor = Anchor.Fill, Overflow = 0, Children = [.. notices.Select(static notice => notice.Notice).Distinct(), .. others] };
    }

    /// <summary>Uses the player's own data. Notices about the daily goal come with its bar.</summary>
    public static NoticesPopup OfRun()
    {
        var player = VadPlayerPrefs.GetMergedUserDataSummary();
        var progress = new GoalProgress(player.xpToday, player.xpToday, VadPlayerPrefs.GetWeeklyGoalProgressWeeksAgo(0), player.currentDailyGoalStreak, VadPlayerPrefs.dailyGoalXP);
        var mode = new SpecialModeTransition();
        var goal = new DailyGoalCompleteTransition();
        var gained = new ExperienceGainedTransition();
        var record = new XPRecordTransition();
        var bar = new DailyGoalProgressTransitionBar();
        var level = new UserLevelStar();
        // The bar and the level star aren't the view of any pair, so they come in as others.
        // PassBy doesn't hide them; WithBar does so for the bar.
        return new NoticesPopup(
            [bar, level],
            (mode, mode.ShowHearingTransition), (mode, mode.ShowMemoryTransition), (mode, mode.ShowTheoryTransition),
            (goal, () => WithBar(goal.ShowDailyGoal(player.currentDailyGoalStreak))), (goal, () => goal.ShowWeeklyGoal(player.currentWeeklyGoalStreak)),
            (gained, () => WithBar(gained.ShowWithExperience(player.xpToday))), (record, () => record.Show(player.maxXPInOneDay)),
            (record, () => level.Animate(VadPlayerPrefs.GetUserStarLevel())));

        // Counts as a single step for PassBy: the notice, the bar, a second of rest, then the
        // bar's exit. PassBy waits one more second before it hides the notice, so the notice
        // outlasts the bar.
        IEnumerator WithBar(IEnumerator notice)
        {
            yield return notice;
            yield return bar.Show(progress);
            yield return Wait.Seconds(1);
            yield return bar.Hide();
        }
    }

    /// <summary>Uses the first song of the list.</summary>
    public static NoticesPopup OfNoRun()
    {
        var mode = new SpecialModeTransition();
        var seldom = new SeldomNotice();
        // Sections without annotations are passed over, but First throws if no section has any.
        var song = SongsListInfo.songs.SelectMany(static section => section.Annotations).First().Inline.DisplayName;
        return new NoticesPopup([], [
            (mode, mode.ShowMelodyTransition), (mode, mode.ShowRhythmTransition), (seldom, () => seldom.ShowSpeed(80, 85)), (seldom, () => seldom.ShowSpeed(100, 90)),
            .. SeldomNotice.Achievements.Select<GameMode, (PassingNotice, Func<IEnumerator>)>(won => (seldom, () => seldom.ShowAchievement(song, won))),
        ]);
    }

    public override void ShowAnimated()
    {
        base.ShowAnimated();
        StartTask(PassBy());
    }

    private IEnumerator PassBy()
    {
        foreach (var (notice, show) in _notices)
        {
            yield return show();
            yield return Wait.Seconds(1);
            // Hidden before the next pair begins, since that pair may use the same view.
            yield return notice.AnimateHide();
        }
        HideIfNotAnimating();
    }
}
