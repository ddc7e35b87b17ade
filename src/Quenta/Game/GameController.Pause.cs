using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

// Pause and options.
public sealed partial class GameController : IPauseMenuDelegate, IGameOptionsDelegate
{
    private bool _isPaused;
    private DateTime? _awaySince;

    public bool PauseMenuCanTogglePause() => !_isTuning && !_timingTest.isShowing && _run is { CanPause: true };

    public bool PauseMenuGameIsPaused() => _isPaused;

    public void PauseMenuDidPause()
    {
        _pauseMenu.SetGameSpeedBarPercentage(_run!.Tempo.Percentage);
        SetPaused(true);
    }

    public void PauseMenuDidResume() => SetPaused(false);

    /// <summary>A riff begins again where the stretch does; everything else is laid out anew.</summary>
    public void PauseMenuDidRestart()
    {
        if (GameInfo.isRiffMode) _run!.JumpTo(_run.Stretch.From);
        else
        {
            RunResult.Keep(_run!, isPassed: _run!.Phase == RunPhase.Passed);
            _run.Stop();
            _ears.Reset();
            StayOutOfFocus();
            StartTask(Restart(ending: null));
        }
    }

    public void PauseMenuDidExit()
    {
        _isLeaving = true;
        StayOutOfFocus();
        if (_run!.Phase == RunPhase.Passed) _run.Go();
        else
        {
            _run.Stop();
            StartTask(Leave(RunResult.Keep(_run, isPassed: false)));
        }
    }

    public void PauseMenuDidStartTimingTest() => StartTask(MeasureLatency());

    public void PauseMenuDidPressTunerButton()
    {
        if (_isTuning) return;
        VadFirebase.LogEvent("game_show_tuner", "annotation_id", GameInfo.activeAnnotation!.Id);
        StartTask(LoadTuner());
    }

    public void PauseMenuDidChangeGameSpeed(int percentage) => _run!.ChooseTempo(percentage);

    public void GameOptionsDidToggleHideNotes(bool active) => GameInfo.isMemory = active;

    public void GameOptionsDidToggleSurvivalMode(bool active)
    {
        VadPlayerPrefs.SetHasSurvivalModeEnabled(active);
        GameInfo.LetsGoMasteryMode = active;
        _run!.RefreshCharge();
    }

    public void GameOptionsDidToggleMetronome(bool active)
    {
        GameInfo.metronomeEnabled = active;
        _hasChosenMetronome = true;
    }

    public void GameOptionsDidToggleBouncingBall(bool active)
    {
        VadPlayerPrefs.SetHasBallEnabled(active);
        _screen.Notes.SetBouncingBallEnabled(active);
    }

    public void GameOptionsDidToggleTimingLine(bool active)
    {
        VadPlayerPrefs.SetHasTimingLineEnabled(active);
        _screen.Notes.SetPlayLineEnabled(active);
    }

    public void GameOptionsDidToggleMuteMusic(bool active) => GameInfo.muteBackgroundMusic = active;

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Space || !canvas.IsActive) return false;
        _pauseMenu.OnPauseButtonPresed();
        return true;
    }

    /// <summary>Whoever minimises the window wants a pause.</summary>
    protected override void OnPause(bool paused)
    {
        if (paused) _pauseMenu.OnPauseButtonPresed();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused) VadSceneManager.Instance.RestartAfterHours(_awaySince);
        _awaySince = focused ? null : FrameTime.WallClock;
    }

    /// <summary>The menu goes, and what lay behind it stays as it was.</summary>
    private void StayOutOfFocus()
    {
        _pauseMenu.Hide();
        _veil.Show();
    }

    private void SetPaused(bool paused)
    {
        _isPaused = AudioController.isPaused = paused;
        VadGameTime.ToggleGameTimePause(paused);
        _screen.Notes.Prehear.pausePrehear = paused || _run is null or { Phase: RunPhase.Ready or RunPhase.Over };
        if (paused)
        {
            _track.Pause();
            _screen.Bar.PauseIfNeeded();
        }
        else _screen.Bar.ResumeIfNeeded();
    }
}
