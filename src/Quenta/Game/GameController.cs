using System.Collections;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>
/// The game scene: plays what <see cref="GameInfo.SetSelectedAnnotation"/> has chosen. A <see cref="Run"/> knows how a piece is
/// played; here stands what surrounds it: microphone, pause, and what follows.
/// </summary>
public sealed partial class GameController : SceneController
{
    private const double DelayBeforeStart = .3;

    private readonly AudioController _ears = new();
    private readonly BackingTrack _track;
    private readonly GameScreen _screen;
    private readonly PauseMenu _pauseMenu;
    private readonly TimingTest _timingTest;
    private readonly UITransitionOverlay _veil;
    private readonly UITransitionOverlay _cover;
    private readonly EndOfRun _notices;
    private Run? _run;
    private RunNotes? _runNotes;
    private bool _hasChosenMetronome;

    public GameController()
    {
        _track = Own(new BackingTrack());
        canvas.Children =
        [
            _screen = new GameScreen(),
            _pauseMenu = new PauseMenu { Delegate = this, OptionsDelegate = this, Display = _screen.Bar, Second = () => _run?.Second ?? 0 },
            new MicrophoneWarning { Lost = () => StartTask(PauseWhenDeaf()) },
            // Between two runs the last one stays in sight, out of focus.
            _veil = new UITransitionOverlay(new View(), new OutOfFocus()),
            _cover = new UITransitionOverlay { showAlbumArt = false },
            _timingTest = new TimingTest(),
            _notices = new EndOfRun(),
        ];
        _screen.Bar.GoPressed = Go;
        _screen.Bar.PausePressed = _screen.Bar.SpeedPressed = _pauseMenu.OnPauseButtonPresed;
        _screen.Bar.TunerPressed = PauseAndTune;
        ConnectTimeline();
    }

    /// <summary>The menu has switched the game on: a new run of what was chosen.</summary>
    public override void DidBecomeActive()
    {
        _cover.SetOverlayVisible(true);
        _veil.Hide();
        if (NavigationInfo.LetsGo) NavigationInfo.LessonPath = true;
        if (GameInfo.currentHerosJourneyChallengeId != "") VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(GameInfo.currentHerosJourneyChallengeId);
        GameInfo.currentHerosJourneyChallengeId = "";
        GameInfo.lastShownDailyGoalProgress = VadPlayerPrefs.GetDailyGoalProgressDaysAgo(0);
        _hasChosenMetronome = _isLeaving = _earnsXP = false;
        GameInfo.isInstantPauseMode = false;
        if (GameInfo.learn is { } learn) ShowLearn(learn);
        _notices.DidBecomeActive();
        _pauseMenu.DidBecomeActive();
        _ears.handleDetection = _screen.Notes.HandleDetectionOutput;
        _ears.StartMicrophone(forced: false);
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        Prepare();
        StartTask(Open());
    }

    public override void SwitchOff()
    {
        base.SwitchOff();
        _track.Pause();
        AudioController.StopMic();
    }

    protected override void OnStep()
    {
        // The tuner listens for itself.
        if (!_isTuning) _ears.StepMicrophone();
        if (_run is null || _isPaused) return;
        if (_run.Phase is not (RunPhase.Ready or RunPhase.Over)) GameInfo.totalPlayTimeForStats += FrameTime.Delta;
        _run.Step();
        if (_run.Phase != RunPhase.Over) _runNotes!.Step();
        if (GameInfo.playMode == PlayMode.Play) FollowWithTrack(_run);
    }

    /// <summary>The window is closed, perhaps in the middle of a run: what was earned is kept.</summary>
    protected override void OnDestroy()
    {
        if (_run is null) return;
        if (_run.Phase != RunPhase.Over) RunResult.Keep(_run, isPassed: _run.Phase == RunPhase.Passed);
        PlayTime.SaveTotalPlaytimeAndXPToDisk(_earnsXP || _run.EarnsXP);
    }

    /// <summary>Where a lesson begins. It has no pages yet: its piece is played, and waits for the player if the lesson says so.</summary>
    private static void ShowLearn(Learn learn)
    {
        GameInfo.isInstantPauseMode = learn.isInstantPauseMode;
        GameInfo.learn = null;
    }

    /// <summary>A recording takes the place of the highway's own accompaniment. It has one tempo.</summary>
    private void FollowWithTrack(Run run)
    {
        var accompanies = run.Tempo.Percentage == 100 && _track.Clip is not null;
        _screen.Notes.Prehear.mutePrehearNotes = accompanies;
        if (accompanies && run.Phase == RunPhase.Playing) _track.Follow(run.TrackSecond);
        else _track.Pause();
    }

    /// <summary>Lays the chosen piece out, behind the cover.</summary>
    private void Prepare()
    {
        SetPaused(false);
        _pauseMenu.Hide();
        ChosenRun.ChooseMode();
        FingerHints.Choose();
        _track.Load(GameInfo.songAnnotation!, GameInfo.activeAnnotation!);
        _run = new Run(_screen, GameInfo.activeAnnotation!.Inline) { Ended = RunEnded, TuningWarning = _screen.Bar.WarnOfTuning };
        _runNotes = new RunNotes(_run, _earnsXP);
        if (!_hasChosenMetronome) GameInfo.metronomeEnabled = !_screen.Notes.HasDrums;
        _screen.Notes.SetBouncingBallEnabled(VadPlayerPrefs.HasBallEnabled());
        _screen.Notes.SetPlayLineEnabled(VadPlayerPrefs.HasTimingLineEnabled());
        _pauseMenu.SetSpeedSliderActive(GameInfo.CanChooseSpeed);
        _screen.Goal.Refresh();
    }

    private IEnumerator Open()
    {
        yield return Wait.Until(() => VadSceneManager.GetScene(VadScene.Startup) is null);
        yield return Wait.Seconds(DelayBeforeStart);
        if (NeedsLatencyTest) yield return MeasureLatency();
        _screen.Notes.Run.hasSeenTimingTest = true;
        yield return Wait.Until(() => _screen.Notes.Prehear.IsReady);
        _run!.Begin();
        _screen.Bar.SetPlayInstructionAudio(Instructions.ForChosenPiece());
        yield return (_veil.IsShowing() ? _veil : _cover).AnimateHide(.4f, showArt: false);
    }

    private void Go()
    {
        if (_isPaused) _pauseMenu.Resume();
        else _run?.Go();
    }

    private void ConnectTimeline()
    {
        var timeline = _screen.Timeline;
        timeline.Grabbed = () => _run?.Hold(true);
        timeline.Released = () => _run?.Hold(false);
        timeline.Moved = share => _run?.JumpTo(share);
        timeline.FromMoved = share => _run?.Practise(share, isEnd: false);
        timeline.ToMoved = share => _run?.Practise(share, isEnd: true);
    }
}
