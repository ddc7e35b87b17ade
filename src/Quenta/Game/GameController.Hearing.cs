using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

// What it takes to be heard: the latency test, the tuner and a microphone.
public sealed partial class GameController
{
    private bool _isTuning;

    /// <summary>Before the first piece in which it matters when a note is heard, unless a delay is known, or there is nothing to hear it with.</summary>
    internal IEnumerator MeasureLatencyIfNeeded(RunSetup setup)
    {
        if (GameInfo.needDetectionMeasurement && setup is { Instrument.IsOnScreen: false, IsInstantPause: false } && AudioController.Microphone != MicrophoneState.Missing)
            yield return MeasureLatency();
    }

    /// <summary>Has the pitch read for somebody, in place of notes; for nobody, notes are heard again.</summary>
    internal void ListenWith(ITunerDelegate? tuner)
    {
        _ears.tunerDelegate = tuner;
        _ears.enableTuner = tuner is not null;
        _ears.Reset();
    }

    /// <summary>The test hears what the performance would; afterwards all is as before.</summary>
    private IEnumerator MeasureLatency()
    {
        _ears.handleDetection = _timingTest.HandleDetectionOutput;
        _ears.isPaused = false;
        _ears.HearsItself = true;
        _timingTest.ShowAnimated();
        _timingTest.Begin();
        yield return Wait.Until(() => !_timingTest.isShowing);
        _ears.HearsItself = false;
        _ears.handleDetection = _performance!.Hear;
        _ears.isPaused = _isPaused;
        _pauseMenu.SetDetectionDelaySliderValue();
        TakeDelays();
    }

    private void TakeDelays()
    {
        if (_performance is not null) _performance.Setup = _performance.Setup with { InputDelay = GameInfo.inputDelay, OutputDelay = GameInfo.outputDelay };
    }

    /// <summary>Nobody shall lose a run because a plug was pulled, or was never in.</summary>
    private IEnumerator PauseWhenDeaf()
    {
        yield return Wait.Until(() => PauseMenuCanTogglePause() && Screen.Notes.HasActiveHits());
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
        // The game is only hidden: what waits in it goes on waiting.
        yield return TunerVisit.Begin(Cover, isShown => canvas.Visible = isShown);
        Screen.Notes.ResolveTuningWarning();
        _ears.StartMicrophone(forced: false);
        _ears.isPaused = _isPaused;
        yield return Cover.AnimateHide(.3f);
        _isTuning = false;
    }
}
