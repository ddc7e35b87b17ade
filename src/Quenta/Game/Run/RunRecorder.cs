using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>Saves the current result of a run whenever it has grown, in case the program ends unexpectedly.</summary>
internal sealed class RunRecorder
{
    private readonly Run? _run;
    private readonly Func<bool> _earnsXP;
    private (int XP, int Percent) _recorded = (-1, 0);

    public RunRecorder(Run run) : this(() => run.EarnsXP, run)
    {
    }

    /// <summary>Without a run, it is for a lesson: only the time is recorded, because drills are saved as soon as they are completed.</summary>
    public RunRecorder(Func<bool> earnsXP, Run? run = null)
    {
        (_earnsXP, _run) = (earnsXP, run);
        // The first call takes longest, so make it before anything moves.
        Step();
    }

    /// <summary>Call it once a frame during the run.</summary>
    public void Step()
    {
        var (xp, seconds) = PlayTime.Earned(_earnsXP());
        if (_recorded == (xp, Reached)) return;
        _recorded = (xp, Reached);
        VadPlayerPrefs.RecordRun(new RunSoFar { day = new DailyStats { dt = PlayTime.Day, xp = xp, tm = seconds }, before = VadPlayerPrefs.SecondsPlayed(), score = Score() });
    }

    /// <summary>The run is over. Writes the record at once, because the actual result is saved slightly later.</summary>
    public void End()
    {
        Step();
        VadPlayerPrefs.StoreRunRecord();
    }

    private int Reached => _run?.Reached ?? 0;

    private AnnotationScore? Score() =>
        _run is null || Reached == 0 ? null
        : _run.Setup.Mode == PlayMode.Drill ? DrillChain.Score(_run.Result)
        : ScoreRecords.OfSong(_run.Result, Reached, Reached == 100 ? _run.Score.Total : 0);
}
