using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>
/// Plays a song, a drill or an exercise: one <see cref="Run"/> after another, until the results or the menu. The run knows how a piece is
/// played; this class handles everything around it.
/// </summary>
/// <param name="waits">The notes wait for the player, and offer help.</param>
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

    public bool IsPlayersTurn => _run is { IsPlayersTurn: true };

    public bool HasHeardPlayer => HasEarned;

    public bool IsGoingOn => _run is { Phase: not (RunPhase.Ready or RunPhase.Over), HasPlayer: true };

    public bool HasEarned => _run is { HasHit: true };

    public bool EarnsXP => _run is { EarnsXP: true };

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

    /// <summary>If the run hasn't started yet, Go takes effect as soon as it does.</summary>
    public void Go()
    {
        _wantsGo = _run is { Phase: RunPhase.Ready };
        _run?.Go();
    }

    public void ChooseTempo(int percentage) => _run!.ChooseTempo(_chosenTempo = percentage);

    /// <summary>A riff starts over at the start of the practiced part. Everything else is laid out again.</summary>
    public void Restart()
    {
        if (Setup.IsRiff) _run!.Restart();
        else
        {
            RunResult.Keep(_run!, isPassed: _run!.Phase == RunPhase.Passed);
            // Save now, because the next run can't know what this one has earned.
            PlayTime.SaveTotalPlaytimeAndXPToDisk(_run.HasHit, _run.Setup);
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

    /// <summary>Lays out the chosen piece while the screen is covered.</summary>
    private void Prepare()
    {
        game.EndPause();
        var setup = ChosenRun.SetUp() with { IsInstantPause = waits };
        setup = setup with { HidesFingers = FingerHints.AreHidden(setup) };
        if (setup.IsRiff && _isUpToTempo) setup = setup with { StartTempo = setup.TargetTempo };
        if (_chosenTempo > 0 && setup.CanChooseSpeed) setup = setup with { StartTempo = _chosenTempo };
        game.Track.Load(setup.Song, setup.Piece);
        _run = new Run(Notes, setup) { Ended = RunEnded, LeftAlone = game.PressPause, IsRetry = _triesAgain };
        game.Screen.Show(_run);
        _recorder = new RunRecorder(_run);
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
