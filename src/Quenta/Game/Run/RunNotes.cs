using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>Notes what a run would bring if it ended now, whenever that has grown.</summary>
/// <param name="earnsXP">Even if the player does no more than listen.</param>
internal sealed class RunNotes(Run run, bool earnsXP)
{
    private readonly float _before = VadPlayerPrefs.GetMergedUserDataSummary().totalGameTime;
    private (int XP, int Percent) _noted;

    /// <summary>Once a frame while the run goes on.</summary>
    public void Step()
    {
        var (xp, seconds) = PlayTime.Earned(earnsXP || run.EarnsXP);
        if (_noted == (xp, run.Reached)) return;
        _noted = (xp, run.Reached);
        VadPlayerPrefs.NoteRun(new RunSoFar { day = new DailyStats { xp = xp, tm = seconds }, before = _before, score = Score() });
    }

    private AnnotationScore? Score() =>
        run.Reached == 0 ? null
        : GameInfo.playMode == PlayMode.Drill ? DrillChain.Score()
        : ScoreRecords.OfSong(GameInfo.activeAnnotation!.Id, run.Reached, run.Phase == RunPhase.Passed ? run.Score.Total : 0);
}
