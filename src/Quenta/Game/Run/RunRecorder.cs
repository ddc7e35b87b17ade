using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>Records what a run would bring if the program ended now, whenever that has grown.</summary>
internal sealed class RunRecorder
{
    private readonly Run? _run;
    private readonly Func<bool> _earnsXP;
    private (int XP, int Percent) _recorded = (-1, 0);

    public RunRecorder(Run run) : this(() => run.EarnsXP, run)
    {
    }

    /// <summary>For a lesson, whose drills are kept as they are done: only its time has to be recorded.</summary>
    public RunRecorder(Func<bool> earnsXP, Run? run = null)
    {
        (_earnsXP, _run) = (earnsXP, run);
        // The first time takes longest, and nothing moves yet.
        Step();
    }

    /// <summary>Once a frame while the run goes on.</summary>
    public void Step()
    {
        var (xp, seconds) = PlayTime.Earned(_earnsXP());
        if (_recorded == (xp, Reached)) return;
        _recorded = (xp, Reached);
        // Its own time counts only after it, but that of another machine may have arrived meanwhile.
        VadPlayerPrefs.RecordRun(new RunSoFar { day = new DailyStats { xp = xp, tm = seconds }, before = VadPlayerPrefs.SecondsPlayed(), score = Score() });
    }

    /// <summary>The run is over. What it has earned is kept a little later, so it is written without delay.</summary>
    public void End()
    {
        Step();
        VadPlayerPrefs.StoreRunRecord();
    }

    private int Reached => _run?.Reached ?? 0;

    private AnnotationScore? Score() =>
        _run is null || Reached == 0 ? null
        : _run.Setup.Mode == PlayMode.Drill ? DrillChain.Score(_run.State)
        : ScoreRecords.OfSong(_run.State, Reached, Reached == 100 ? _run.Score.Total : 0);
}
