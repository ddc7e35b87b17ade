using System.Numerics;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

// The pause.
public sealed partial class GameController : IPauseMenuDelegate
{
    private bool _isPaused;
    private DateTime? _awaySince;

    /// <summary>The player has asked for a pause during a transition.</summary>
    private bool _wantsPause;

    /// <summary>What <see cref="PauseIfAlone"/> saw last: the notes heard, the last press and the position of the mouse.</summary>
    private (int Notes, double Press, Vector2? Mouse)? _signs;

    /// <summary>When <see cref="PauseIfAlone"/> saw the last sign of the player.</summary>
    private double _seenAt;

    public bool PauseMenuCanTogglePause() => !_isTuning && !_timingTest.isShowing && _performance is { CanPause: true };

    public bool PauseMenuCanRestart() => _performance is { CanRestart: true };

    public bool PauseMenuGameIsPaused() => _isPaused;

    public void PauseMenuDidPause()
    {
        _pauseMenu.SetGameSpeedBarPercentage((int)Screen.Notes.RunState.actualGameSpeedPercentage);
        _pauseMenu.SetSpeedSliderActive(_performance!.Setup.CanChooseSpeed);
        SetPaused(true);
    }

    public void PauseMenuDidResume() => SetPaused(false);

    public void PauseMenuDidRestart()
    {
        _ears.Reset();
        _performance!.Restart();
    }

    public void PauseMenuDidExit() => _performance!.Exit();

    public void PauseMenuDidStartTimingTest() => StartTask(MeasureLatency());

    public void PauseMenuDidPressTunerButton()
    {
        if (_isTuning) return;
        VadFirebase.LogEvent("game_show_tuner", "annotation_id", _performance!.Setup.Piece.Id);
        _performance.WillShowTuner();
        StartTask(Tune());
    }

    public void PauseMenuDidChangeGameSpeed(int percentage) => _performance!.ChooseTempo(percentage);

    protected override bool OnKey(KeyPress key) => key.Key == Key.Space && canvas.IsActive && AskForPause(key);

    /// <summary>Handles the keys while the cover is shown, because it hides the pause button and its shortcut.</summary>
    internal bool AskForPause(KeyPress key)
    {
        if (key.Key is not (Key.Escape or Key.Space)) return false;
        if (!key.IsRepeat) PressPause();
        return true;
    }

    /// <summary>Minimizing the window pauses the game.</summary>
    protected override void OnPause(bool paused)
    {
        if (paused) PressPause();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused) VadSceneManager.Instance.RestartAfterHours(_awaySince);
        _awaySince = focused ? null : FrameTime.WallClock;
    }

    /// <summary>The player leaves the run, or starts over. Closes the menu, but keeps the background out of focus.</summary>
    internal void StayOutOfFocus()
    {
        // Otherwise, the teacher would go on with an interrupted instruction.
        Screen.Bar.SetPlayInstructionAudio("");
        _pauseMenu.Hide();
        Veil.Show();
        _pauseMenu.Leave();
    }

    /// <summary>Call it before something new starts.</summary>
    internal void EndPause()
    {
        SetPaused(false);
        if (_pauseMenu.isShowing) _pauseMenu.Hide();
    }

    internal void PressPause()
    {
        _wantsPause = _performance is { CanPause: false } && !_isTuning && !_timingTest.isShowing;
        _pauseMenu.OnPauseButtonPresed();
    }

    /// <summary>
    /// Call it between two runs. Pauses the next one if the player has probably left. Otherwise, the music would start over all night,
    /// and count as playing time. One run isn't enough to tell: a song can be lost before a slow player's first note.
    /// </summary>
    internal void PauseIfAlone()
    {
        var signs = (Player.Notes, Stage!.Input.LastPress, Stage.Input.MousePosition);
        var now = VadGameTime.TimeWithoutPause();
        if (signs == _signs && !_performance!.HasPlayed)
        {
            if (now - _seenAt < Run.LongestAbsence) return;
            PressPause();
        }
        (_signs, _seenAt) = (signs, now);
    }

    /// <summary>Pauses as soon as possible if the player has asked for it. A popup over the whole program pauses the game, too, and comes first.</summary>
    private void PauseIfWanted()
    {
        if (!PauseMenuCanTogglePause()) return;
        if (IsCovered())
        {
            if (!_isPaused) SetPaused(_wantsPause = true);
        }
        else if (_wantsPause)
        {
            _wantsPause = false;
            _pauseMenu.Pause();
        }
    }

    /// <summary>The player has something else to read or to choose.</summary>
    private bool HasCard => _pauseMenu.HasOptions || _timingTest.isShowing || ExerciseEnd.isShowing || Notices.isShowingTransitionNotifications || IsCovered();

    private bool IsCovered()
    {
        var above = Stage!.Lasting.Children;
        for (var i = 0; i < above.Count; i++)
            if (above[i] is VadPopup { isShowing: true })
                return true;
        return false;
    }

    private void SetPaused(bool paused)
    {
        _isPaused = _ears.isPaused = paused;
        VadGameTime.ToggleGameTimePause(paused);
        Screen.Bar.SetPaused(paused);
        _performance?.Pause(paused);
    }
}
