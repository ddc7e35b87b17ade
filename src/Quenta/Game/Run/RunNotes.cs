using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>Notes what a run would bring if it ended now, whenever that has grown.</summary>
internal sealed class RunNotes
{
    private readonly Run _run;
    private readonly bool _earnsXP;
    private readonly float _before = VadPlayerPrefs.GetMergedUserDataSummary().totalGameTime;
    private (int XP, int Percent) _noted = (-1, 0);

    /// <param name="earnsXP">Even if the player does no more than listen.</param>
    public RunNotes(Run run, bool earnsXP)
    {
        (_run, _earnsXP) = (run, earnsXP);
        // The first time takes longest, and nothing moves yet.
        Step();
    }

    /// <summary>Once a frame while the run goes on.</summary>
    public void Step()
    {
        var (xp, seconds) = PlayTime.Earned(_earnsXP || _run.EarnsXP);
        if (_noted == (xp, _run.Reached)) return;
        _noted = (xp, _run.Reached);
        VadPlayerPrefs.NoteRun(new RunSoFar { day = new DailyStats { xp = xp, tm = seconds }, before = _before, score = Score() });
    }

    private AnnotationScore? Score() =>
        _run.Reached == 0 ? null
        : _run.Setup.Mode == PlayMode.Drill ? DrillChain.Score(_run.State)
        : ScoreRecords.OfSong(_run.State, _run.Reached, _run.Phase == RunPhase.Passed ? _run.Score.Total : 0);
}
