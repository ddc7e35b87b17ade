using System.Collections;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Game;

// What follows a run. Its result is saved before any animation starts.
internal sealed partial class SongPerformance
{
    private const double TimeToSeeFailure = 1;

    private bool _isLeaving;
    private bool _triesAgain;

    /// <summary>The last drill was mastered at full tempo, so the next one starts with it, whatever the player has tried out since.</summary>
    private bool _isUpToTempo;

    /// <summary>The tempo chosen by the player, in percent of the written one; 0 until then. It also applies when the piece starts over.</summary>
    private int _chosenTempo;

    private void RunEnded(RunEnd end)
    {
        _recorder!.End();
        var progress = RunResult.Keep(_run!, isPassed: end == RunEnd.Finished);
        game.StartTask(end switch
        {
            RunEnd.Failed => BeginAnew(ShowFailure()),
            RunEnd.GivenUp when !Setup.IsRiff => EndExercise(),
            RunEnd.GivenUp => BeginAnew(ShowNotices(progress)),
            _ when Setup.Mode == PlayMode.Drill => GoOn(progress),
            _ => ShowResults(progress),
        });
    }

    private IEnumerator ShowResults(SongProgressInfo? progress)
    {
        yield return ShowNotices(progress);
        yield return game.LoadResults();
    }

    /// <summary>Continues with the next drill, or with the song itself after the last one.</summary>
    private IEnumerator GoOn(SongProgressInfo? progress)
    {
        _isUpToTempo = Setup.IsRiff;
        _chosenTempo = 0;
        SongProgressInfo? next = null;
        var goesOn = !_isLeaving && DrillChain.SelectNext(out next);
        yield return ShowNotices(progress, next);
        yield return goesOn ? Begin() : LoadMenu();
    }

    /// <summary>The player has played an exercise at speed to its end, but too slowly. To continue counts as passing it.</summary>
    private IEnumerator EndExercise()
    {
        var question = game.ExerciseEnd;
        yield return game.Veil.AnimateShow(.2f);
        game.EndPause();
        Log("show");
        yield return question.Ask();
        var continues = question.Continues == true;
        Log(continues ? "continue" : "restart");
        SongProgressInfo? progress = null;
        if (continues) progress = RunResult.Keep(_run!, isPassed: true);
        // Otherwise, no notices follow that would save the time.
        else PlayTime.SaveTotalPlaytimeAndXPToDisk(_run!.EarnsXP, Setup);
        yield return question.HideAnimatedCoroutine();
        yield return continues ? GoOn(progress) : BeginAnew(ending: null);

        // The statistics know these events by this spelling.
        void Log(string what) => VadFirebase.LogEvent("end_of_exerise_view_" + what, "annotation_id", Setup.Piece.Id);
    }

    private IEnumerator ShowFailure()
    {
        var place = Notes.GetPlace().Share;
        yield return Wait.Seconds(TimeToSeeFailure);
        yield return ShowNotices(null, lostAt: place);
    }

    private IEnumerator BeginAnew(IEnumerator? ending)
    {
        _triesAgain = true;
        yield return ending;
        game.PauseIfAlone();
        _isLeaving = game.Notices.WantsExit;
        if (game.Notices.WantsPractice) GameInfo.Choose(GameInfo.choice with { PlayMode = PlayMode.Practice });
        yield return _isLeaving ? LoadMenu() : Begin();
    }

    private IEnumerator Leave(SongProgressInfo? progress)
    {
        yield return ShowNotices(progress);
        yield return LoadMenu();
    }

    /// <summary>Shows the notices on top of the last run, which is blurred. What follows must remove the veil, or cover it.</summary>
    private IEnumerator ShowNotices(SongProgressInfo? progress, SongProgressInfo? next = null, float? lostAt = null)
    {
        yield return game.Veil.AnimateShow(.2f);
        game.EndPause();
        yield return game.Notices.ShowTransitionNotificationsIfNeeded(new RunReport
        {
            Setup = Setup,
            // Players who have given up on playing by ear don't need this notice.
            CurrentProgress = Notes.RunState.isRetired ? null : progress,
            LostAt = lostAt,
            LacksTiming = _run!.Charge is SurvivalCharge { LacksTiming: true },
            IsUnheard = !Setup.Instrument.IsOnScreen && !game.Player.WasHeard,
            NextSongProgress = next,
            Duration = _run.Duration,
            EarnsXP = _run.EarnsXP,
            HasBand = Notes.Prehear.Band.loaded,
        });
    }

    private IEnumerator LoadMenu()
    {
        if (_isLeaving) GameInfo.Choose(GameInfo.choice with { LetsGo = false });
        return game.LoadMenu();
    }
}
