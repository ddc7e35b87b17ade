using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Game;

// What it takes to be heard: the latency test, the tuner and a microphone.
public sealed partial class GameController
{
    private bool _isTuning;

    private bool NeedsLatencyTest =>
        GameInfo.needDetectionMeasurement && !_screen.Notes.Run.hasSeenTimingTest && !GameInfo.isVirtualInstrument && (GameInfo.isRiffMode || GameInfo.playMode == PlayMode.Play);

    /// <summary>The test hears what the highway would; afterwards all is as before.</summary>
    private IEnumerator MeasureLatency()
    {
        _ears.handleDetection = _timingTest.HandleDetectionOutput;
        AudioController.isPaused = false;
        _timingTest.ShowAnimated();
        _timingTest.Begin();
        yield return Wait.Until(() => !_timingTest.isShowing);
        _ears.handleDetection = _screen.Notes.HandleDetectionOutput;
        AudioController.isPaused = _isPaused;
        _pauseMenu.SetDetectionDelaySliderValue();
    }

    /// <summary>Nobody shall lose a run because a plug was pulled, or was never in.</summary>
    private IEnumerator PauseWhenDeaf()
    {
        yield return Wait.Until(() => PauseMenuCanTogglePause() && _run is { Phase: RunPhase.Playing });
        if (AudioController.Microphone == MicrophoneState.Missing) _pauseMenu.Pause();
    }

    private void PauseAndTune()
    {
        if (!PauseMenuCanTogglePause()) return;
        _pauseMenu.Pause();
        PauseMenuDidPressTunerButton();
    }

    private IEnumerator LoadTuner()
    {
        _isTuning = true;
        yield return _cover.AnimateShow(.3f, showArt: false);
        var change = Scenes.Add(VadSceneManager.NameForScene(VadScene.Tuner));
        yield return change;
        canvas.Visible = false;
        if (change.Scene is not TunerController tuner) yield break;
        tuner.backButtonAction = () => StartTask(UnloadTuner(tuner));
        yield return tuner.FadeInScene(.3f);
    }

    private IEnumerator UnloadTuner(TunerController tuner)
    {
        _screen.Notes.ResolveTuningWarning();
        _screen.Bar.WarnOfTuning(false);
        yield return tuner.FadeOutScene(.3f);
        canvas.Visible = true;
        yield return VadSceneManager.Instance.UnloadSceneAsync(VadScene.Tuner);
        _ears.StartMicrophone(forced: false);
        AudioController.isPaused = _isPaused;
        yield return _cover.AnimateHide(.3f, showArt: false);
        _isTuning = false;
    }
}
