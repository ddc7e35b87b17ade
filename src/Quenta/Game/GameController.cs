using System.Collections;
using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Lessons;
using Quenta.Platform;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>
/// The game scene. It provides the microphone, the pause menu and the tuner for what <see cref="GameInfo.SetSelectedAnnotation"/> has
/// chosen. An <see cref="IPerformance"/> knows how to play that, and what follows.
/// </summary>
public sealed partial class GameController : SceneController
{
    private readonly AudioController _ears = new();
    private readonly PauseMenu _pauseMenu;
    private readonly TimingTest _timingTest;
    private IPerformance? _performance;
    private string _movedTo = "";

    public GameController()
    {
        Track = Own(new BackingTrack());
        canvas.Children =
        [
            Screen = new GameScreen(),
            // Between two runs, the last one stays visible, but out of focus.
            Veil = new UITransitionOverlay(new OutOfFocus()) { KeyPassedOn = key => PressGo(key) || AskForPause(key) },
            _pauseMenu = new PauseMenu { Setup = () => _performance!.Setup, Delegate = this, OptionsChanged = setup => _performance!.Setup = setup, DelayChanged = TakeDelays, Display = Screen.Bar, Second = () => Screen.Visible ? Screen.Second : null },
            new MicrophoneWarning { Lost = () => StartTask(PauseWhenDeaf()), IsNeeded = () => _performance is { Listens: true } && !HasCard, Unheard = () => _performance is not null && Player.IsUnheard ? _performance.Setup.Instrument.Kind : null, IsLower = () => !Screen.Visible || Screen.Bar.HasWords },
            Cover = new UITransitionOverlay { KeyPassedOn = AskForPause },
            _timingTest = new TimingTest(),
            ExerciseEnd = new ExerciseEndPopup(),
            Notices = new EndOfRun(),
        ];
        Screen.Bar.GoPressed = Go;
        Screen.Bar.PausePressed = Screen.Bar.SpeedPressed = PressPause;
        Screen.Bar.TunerPressed = PauseAndTune;
    }

    internal GameScreen Screen { get; }

    internal UITransitionOverlay Veil { get; }

    internal UITransitionOverlay Cover { get; }

    internal ExerciseEndPopup ExerciseEnd { get; }

    internal EndOfRun Notices { get; }

    internal BackingTrack Track { get; }

    /// <summary>Starts what was chosen in the menu.</summary>
    public override void DidBecomeActive()
    {
        Cover.Show();
        Notices.DidBecomeActive();
        _pauseMenu.DidBecomeActive();
        _ears.StartMicrophone(forced: false);
        // The player may have left a lesson on a page with a tuner.
        ListenWith(null);
        // The player may have tuned the guitar in the menu. If not, the warning returns with the first notes.
        Screen.Notes.ResolveTuningWarning();
        ScreenSleepManager.Instance.SetSleepTimeoutToNever();
        _wantsPause = false;
        _movedTo = "";
        _performance = Choose();
        _ears.handleDetection = _performance.Hear;
        _ears.handleEverything = heard => Player.Hear(heard);
        StartTask(_performance.Begin());
    }

    public override void SwitchOff()
    {
        base.SwitchOff();
        // Otherwise, it would take a picture of the last run as soon as the game is switched on again.
        Veil.Hide();
        _performance?.Pause(true);
        AudioController.StopMic();
        ScreenSleepManager.Instance.IsPlaying = false;
    }

    /// <summary>While the player can play something, frames must follow each other quickly, even if the picture doesn't change.</summary>
    protected override bool IsStill => _isPaused || _performance is not { Listens: true };

    protected override void OnStep()
    {
        if (_performance is null) return;
        PauseIfWanted();
        _ears.HearsSingleNotes = _performance.Setup.HearsSingleNotes;
        ListenForPlayer(_performance);
        // The tuner has its own listener.
        if (!_isTuning) _ears.StepMicrophone();
        ScreenSleepManager.Instance.IsPlaying = !_isPaused && _performance.IsGoingOn;
        if (_isPaused) return;
        if (_performance.IsGoingOn) PlayTime.Add(FrameTime.Delta, _performance.EarnsXP, _performance.Setup);
        _performance.Step();
        Screen.Goal.IsGrowing = _performance.HasEarned;
        if (_performance.HasPlayed) MoveOnCourse();
    }

    /// <summary>The program ends or restarts, maybe during a run. Saves what was earned.</summary>
    protected override void OnDestroy()
    {
        _performance?.Close();
        AudioController.StopMic();
    }

    /// <summary>
    /// Moves the player's position on the course. A player who only looks at a challenge keeps the old position. This happens once,
    /// because a level test moves the player on from there.
    /// </summary>
    private void MoveOnCourse()
    {
        var challenge = GameInfo.currentHerosJourneyChallengeId;
        if (challenge == "" || challenge == _movedTo) return;
        _movedTo = challenge;
        VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(challenge);
    }

    /// <summary>Lessons without pages are played like a piece, which may wait for the player.</summary>
    private IPerformance Choose()
    {
        var learn = GameInfo.learn;
        if (GameInfo.isVirtualGuitarFreeMode) return new FreePlay(this);
        if (learn is { Trainer: not null }) return new LessonPerformance(this, learn, new TrainerRun(learn, GameInfo.choice.Mode, Device.Random));
        return learn is { slides.Length: > 0 } ? new LessonPerformance(this, learn) : new SongPerformance(this, waits: learn is { isInstantPauseMode: true });
    }

    internal IEnumerator LoadResults(VadScene results = VadScene.GameOver)
    {
        yield return Cover.AnimateShow(.2f);
        yield return VadSceneManager.Instance.AddSceneAsync(results);
        VadSceneManager.Instance.SetGameSceneInactive();
    }

    internal IEnumerator LoadMenu()
    {
        yield return Cover.AnimateShow(.2f);
        yield return VadSceneManager.Instance.LoadMenuSceneIfNeeded();
        VadSceneManager.Instance.SetMenuSceneActive();
        VadSceneManager.Instance.SetGameSceneInactive();
    }

    /// <summary>The Go button is visible but still covered, so it can't handle the key itself.</summary>
    private bool PressGo(KeyPress key)
    {
        if (key is not { Key: Key.Enter, IsRepeat: false }) return false;
        Go();
        return true;
    }

    private void Go()
    {
        if (_isPaused) _pauseMenu.Resume();
        else _performance?.Go();
    }
}
