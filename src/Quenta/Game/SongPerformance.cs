using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>
/// A song, a drill or an exercise: one <see cref="Run"/> after another, until the results or the menu come. How a piece is played
/// the run knows; here stands what surrounds it.
/// </summary>
/// <param name="waits">The notes wait for the player and help him.</param>
internal sealed partial class SongPerformance(GameController game, bool waits) : IPerformance
{
    private const double DelayBeforeStart = .3;

    private Run? _run;
    private RunRecorder? _recorder;
    private bool _wantsGo;

    public RunSetup Setup
    {
        get => Notes.Setup;
        set
        {
            if (_run is not null) _run.Setup = value;
        }
    }

    public bool CanPause => _run is { CanPause: true };

    public bool CanRestart => true;

    public bool Listens => true;

    public bool IsGoingOn => _run is { Phase: not (RunPhase.Ready or RunPhase.Over), HasPlayer: true };

    public bool HasEarned => _run is { HasHit: true };

    private NotesController Notes => game.Screen.Notes;

    public IEnumerator Begin()
    {
        Prepare();
        return Open();
    }

    public void Step()
    {
        if (_run is null) return;
        _run.Step();
        if (_run.Phase != RunPhase.Over) _recorder!.Step();
        if (Setup.Mode != PlayMode.Play) return;
        var isHeard = _run.Phase == RunPhase.Playing && !Setup.IsMusicMuted;
        Notes.Prehear.mutePrehearNotes = game.Track.Follow(isHeard ? _run.TrackSecond : null, _run.Tempo.Percentage);
    }

    public void Hear(DetectionOutput heard) => Notes.HandleDetectionOutput(heard);

    public void Pause(bool isPaused)
    {
        Notes.Prehear.pausePrehear = isPaused || _run is not { Phase: not (RunPhase.Ready or RunPhase.Over) };
        if (isPaused) game.Track.Pause();
    }

    /// <summary>Pressed before the run has begun, it counts as soon as that has.</summary>
    public void Go()
    {
        _wantsGo = _run is { Phase: RunPhase.Ready };
        _run?.Go();
    }

    public void ChooseTempo(int percentage) => _run!.ChooseTempo(percentage);

    /// <summary>A riff begins again where the stretch does; everything else is laid out anew.</summary>
    public void Restart()
    {
        if (Setup.IsRiff) _run!.JumpTo(_run.Stretch.From);
        else
        {
            RunResult.Keep(_run!, isPassed: _run!.Phase == RunPhase.Passed);
            // Who tries again meant it. The next run can't tell whether this one earned anything.
            _run.IsMeant = true;
            PlayTime.SaveTotalPlaytimeAndXPToDisk(_run.EarnsXP, _run.Setup);
            _run.Stop();
            game.StayOutOfFocus();
            game.StartTask(BeginAnew(ending: null));
        }
    }

    public void Exit()
    {
        _isLeaving = true;
        game.StayOutOfFocus();
        if (_run!.Phase == RunPhase.Passed) _run.Go();
        else
        {
            _run.Stop();
            game.StartTask(Leave(RunResult.Keep(_run, isPassed: false)));
        }
    }

    public void Close()
    {
        if (_run is null) return;
        if (_run.Phase != RunPhase.Over) RunResult.Keep(_run, isPassed: _run.Phase == RunPhase.Passed);
        PlayTime.SaveTotalPlaytimeAndXPToDisk(_run.EarnsXP, _run.Setup);
    }

    /// <summary>Lays the chosen piece out, behind the cover.</summary>
    private void Prepare()
    {
        game.EndPause();
        var setup = ChosenRun.SetUp() with { IsInstantPause = waits };
        setup = setup with { HidesFingers = FingerHints.AreHidden(setup) };
        if (setup.IsRiff && _isUpToTempo) setup = setup with { StartTempo = setup.TargetTempo };
        game.Track.Load(setup.Song, setup.Piece);
        _run = new Run(Notes, setup) { Ended = RunEnded, IsMeant = _triesAgain };
        game.Screen.Show(_run);
        _recorder = new RunRecorder(_run);
        // Drums keep the time better than clicks.
        _run.Setup = setup with { HasMetronome = GameInfo.choice.HasMetronome ?? !Notes.HasDrums };
        game.Screen.Goal.Refresh();
    }

    private IEnumerator Open()
    {
        yield return Wait.Until(() => VadSceneManager.GetScene(VadScene.Startup) is null);
        yield return Wait.Seconds(DelayBeforeStart);
        yield return game.MeasureLatencyIfNeeded(Setup);
        yield return Wait.Until(() => Notes.Prehear.IsReady);
        _run!.Begin();
        if (_wantsGo) Go();
        game.Screen.Bar.SetPlayInstructionAudio(Instructions.For(Setup));
        yield return (game.Veil.IsShowing() ? game.Veil : game.Cover).AnimateHide(.4f);
    }
}
