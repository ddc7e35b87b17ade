/*
 * Decides what comes after a run: another try, the next drill, the results or the menu. RunEnded
 * keeps the result and starts one task for the chosen way. Each way passes through ShowNotices,
 * which veils the old run and reports it, before a new run or another scene takes over.
 */
using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Game;

// What follows a run. Its result is kept before anything moves.
public sealed partial class GameController
{
    private const double TimeToSeeFailure = 1;

    private bool _isLeaving;
    private bool _earnsXP;

    private void RunEnded(RunEnd end)
    {
        var progress = RunResult.Keep(_run!, isPassed: end == RunEnd.Finished);
        // The order of the cases matters: a drill that was failed or given up starts again, and
        // only a finished one reaches GoOn.
        StartTask(end switch
        {
            RunEnd.Failed => Restart(ShowFailure()),
            RunEnd.GivenUp => Restart(ShowNotices(progress)),
            _ when GameInfo.playMode == PlayMode.Drill => GoOn(progress),
            _ => ShowResults(progress),
        });
    }

    private IEnumerator ShowResults(SongProgressInfo? progress)
    {
        yield return ShowNotices(progress);
        yield return _cover.AnimateShow(.2f, showArt: false);
        yield return VadSceneManager.Instance.AddSceneAsync(VadScene.GameOver, setActive: true);
        VadSceneManager.Instance.SetGameSceneInactive();
    }

    /// <summary>After a drill comes the next one, and after the last one the song itself.</summary>
    private IEnumerator GoOn(SongProgressInfo? progress)
    {
        // SelectNext runs before the notices because they also show what follows. After drill 2 of
        // 3, next stays null; after drill 3, it holds the song's progress. A player who is leaving
        // keeps the old selection.
        SongProgressInfo? next = null;
        var goesOn = !_isLeaving && DrillChain.SelectNext(out next);
        yield return ShowNotices(progress, next);
        yield return goesOn ? Begin() : LoadMenu();
    }

    private IEnumerator ShowFailure()
    {
        yield return Wait.Seconds(TimeToSeeFailure);
        yield return ShowNotices(null);
    }

    /// <summary>
    /// The ending is an iterator that hasn't started yet, so its report already sees _earnsXP as
    /// true.
    /// </summary>
    private IEnumerator Restart(IEnumerator? ending)
    {
        // Who tries again has played.
        _earnsXP = true;
        yield return ending;
        yield return Begin();
    }

    /// <summary>
    /// Not an iterator: Prepare runs at the call, so call this only after the notices, which still
    /// read _run.
    /// </summary>
    private IEnumerator Begin()
    {
        Prepare();
        return Open();
    }

    private IEnumerator Leave(SongProgressInfo? progress)
    {
        yield return ShowNotices(progress);
        yield return LoadMenu();
    }

    /// <summary>Over the last run, which goes out of focus. What follows takes the veil away, or covers it.</summary>
    private IEnumerator ShowNotices(SongProgressInfo? progress, SongProgressInfo? next = null)
    {
        yield return _veil.AnimateShow(.2f, showArt: false);
        SetPaused(false);
        yield return _notices.ShowTransitionNotificationsIfNeeded(new RunReport
        {
            CurrentProgress = progress,
            NextSongProgress = next,
            Duration = _run!.Duration,
            EarnsXP = _earnsXP || _run.EarnsXP,
            HasBand = _screen.Notes.Prehear.Band.loaded,
        });
    }

    private IEnumerator LoadMenu()
    {
        // Only leaving ends the course; a finished exercise returns to the menu with LetsGo
        // unchanged.
        if (_isLeaving) NavigationInfo.LetsGo = false;
        yield return _cover.AnimateShow(.2f, showArt: false);
        yield return VadSceneManager.Instance.LoadMenuSceneIfNeeded();
        VadSceneManager.Instance.SetMenuSceneActive();
        VadSceneManager.Instance.SetGameSceneInactive();
    }
}
