using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

// Everything needed to hear the player: the latency test, the tuner and the microphone.
public sealed partial class GameController
{
    private readonly Dictionary<(Instrument, string), UnheardPlayer> _players = [];
    private bool _isTuning;

    /// <summary>A player who was heard with one instrument and microphone may not be heard with another.</summary>
    internal UnheardPlayer Player
    {
        get
        {
            var key = (_performance!.Setup.Instrument.Kind, AudioController.MicrophoneName);
            return _players.TryGetValue(key, out var player) ? player : _players[key] = new UnheardPlayer();
        }
    }

    /// <summary>Runs before the first piece that needs precise timing, unless a delay is known or there is no microphone.</summary>
    internal IEnumerator MeasureLatencyIfNeeded(RunSetup setup)
    {
        if (GameInfo.needDetectionMeasurement && setup is { Instrument.IsOnScreen: false, IsInstantPause: false } && AudioController.Microphone != MicrophoneState.Missing)
            yield return MeasureLatency();
    }

    /// <summary>Sends the pitch to a tuner instead of notes to the game. Null switches back to notes.</summary>
    internal void ListenWith(ITunerDelegate? tuner, bool hearsItself = false)
    {
        _ears.HearsItself = hearsItself;
        _ears.tunerDelegate = tuner;
        _ears.enableTuner = tuner is not null;
        _ears.Reset();
    }

    private void ListenForPlayer(IPerformance performance)
    {
        var isReal = !performance.Setup.Instrument.IsOnScreen && AudioController.Microphone == MicrophoneState.Listening;
        Player.Step(isReal && performance.IsPlayersTurn && !_isPaused && !HasCard, FrameTime.Delta);
        if (isReal && performance.HasHeardPlayer) Player.Trust();
    }

    /// <summary>The test receives the detected notes instead of the performance. Afterward, everything is restored.</summary>
    private IEnumerator MeasureLatency()
    {
        // Some pages of lessons listen for a pitch, but the test needs notes.
        var (heardItself, heardPitch) = (_ears.HearsItself, _ears.enableTuner);
        _ears.handleDetection = _timingTest.HandleDetectionOutput;
        _ears.isPaused = _ears.enableTuner = false;
        _ears.HearsItself = true;
        _timingTest.ShowAnimated();
        _timingTest.Begin();
        yield return Wait.Until(() => !_timingTest.isShowing);
        (_ears.HearsItself, _ears.enableTuner) = (heardItself, heardPitch);
        _ears.handleDetection = _performance!.Hear;
        _ears.isPaused = _isPaused;
        _pauseMenu.SetDetectionDelaySliderValue();
        TakeDelays();
    }

    private void TakeDelays()
    {
        if (_performance is not null) _performance.Setup = _performance.Setup with { InputDelay = GameInfo.inputDelay, OutputDelay = GameInfo.outputDelay };
    }

    /// <summary>Players must not lose a run or an exercise because the microphone is unplugged.</summary>
    private IEnumerator PauseWhenDeaf()
    {
        yield return Wait.Until(() => PauseMenuCanTogglePause() && _performance!.Listens && !Screen.Notes.RunState.isShowingPrehear);
        if (AudioController.Microphone == MicrophoneState.Missing) _pauseMenu.Pause();
    }

    private void PauseAndTune()
    {
        if (!PauseMenuCanTogglePause()) return;
        _pauseMenu.Pause();
        PauseMenuDidPressTunerButton();
    }

    private IEnumerator Tune()
    {
        _isTuning = true;
        // The game is only hidden, so its tasks keep waiting.
        yield return TunerVisit.Begin(Cover, isShown => canvas.Visible = isShown);
        Screen.Notes.ResolveTuningWarning();
        _ears.StartMicrophone(forced: false);
        _ears.isPaused = _isPaused;
        yield return Cover.AnimateHide(.3f);
        _isTuning = false;
    }
}
