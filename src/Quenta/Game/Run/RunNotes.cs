using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>Notes what a run would bring if the program ended now, whenever that has grown.</summary>
internal sealed class RunNotes
{
    private readonly Run _run;
    private readonly float _before = VadPlayerPrefs.GetMergedUserDataSummary().totalGameTime;
    private (int XP, int Percent) _noted = (-1, 0);

    public RunNotes(Run run)
    {
        _run = run;
        // The first time takes longest, and nothing moves yet.
        Step();
    }

    /// <summary>Once a frame while the run goes on.</summary>
    public void Step()
    {
        var (xp, seconds) = PlayTime.Earned(_run.EarnsXP);
        if (_noted == (xp, _run.Reached)) return;
        _noted = (xp, _run.Reached);
        VadPlayerPrefs.NoteRun(new RunSoFar { day = new DailyStats { xp = xp, tm = seconds }, before = _before, score = Score() });
    }

    /// <summary>The run is over. What it has earned is kept a little later, so it is noted without delay.</summary>
    public void End()
    {
        Step();
        VadPlayerPrefs.StoreNotes();
    }

    private AnnotationScore? Score() =>
        _run.Reached == 0 ? null
        : _run.Setup.Mode == PlayMode.Drill ? DrillChain.Score(_run.State)
        : ScoreRecords.OfSong(_run.State, _run.Reached, _run.Reached == 100 ? _run.Score.Total : 0);
}
