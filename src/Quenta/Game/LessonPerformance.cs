using System.Collections;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Lessons;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>A lesson or a training in the game scene. Connects its pages to the microphone, and plays their drills on the highway.</summary>
/// <param name="trainer">Creates the pages of a training; null for a lesson, which has its own.</param>
internal sealed class LessonPerformance(GameController game, Learn learn, TrainerRun? trainer = null) : IPerformance, ILearnControllerDelegate
{
    /// <summary>Seconds on a page without a note after which time no longer counts: the player has left.</summary>
    private const double LongestPage = 300;

    private readonly LearnController _lesson = new() { KeyPassedOn = game.AskForPause };
    private RunSetup _setup = SetupOf(learn);
    private RunRecorder? _recorder;
    private Run? _run;
    private bool _hasSpoken;
    private double _turnedAt;
    private bool _isLeaving;

    /// <summary>The drill that the player has stumbled in, and plays once more.</summary>
    private LearnSlide? _repeated;

    /// <summary>The share of the last exercise that the player reached before its time was up; none if it was passed.</summary>
    private float? _timeIsUpAt;

    /// <summary>The tempo chosen by the player, in percent of the written one; 0 until then. It also applies to the next exercises.</summary>
    private int _chosenTempo;

    /// <summary>The player has completed pages by playing. Just reading on earns nothing.</summary>
    private bool _isPassed;
    private bool _hasSeenFilm;

    /// <summary>Notes that earlier exercises have already earned XP for.</summary>
    private int _playsPaid;

    public RunSetup Setup
    {
        get => _run?.Setup ?? _setup;
        set
        {
            if (_run is null) _setup = value;
            else _run.Setup = value;
        }
    }

    public bool CanPause => _lesson.IsAtRest && !_isLeaving;

    /// <summary>A lesson has its own way back.</summary>
    public bool CanRestart => false;

    public bool Listens => _run is not null || _lesson.GetCurrentPage() is LearnInteractivePage or LearnImprovisePage or ITunerDelegate;

    public bool IsPlayersTurn => _run?.IsPlayersTurn ?? (_lesson.IsAtRest && _lesson.GetCurrentPage()!.IsPlayersTurn);

    public bool HasHeardPlayer => _run?.HasHit ?? _lesson.GetCurrentPage() is { HasHeardPlayer: true };

    public bool IsGoingOn => CanPause && (_run?.HasPlayer ?? VadGameTime.TimeWithoutPause() - Math.Max(_turnedAt, _lesson.HeardAt) < LongestPage);

    /// <summary>Watching a film to its end counts, too.</summary>
    public bool HasEarned => _hasSeenFilm || HasPlayed;

    /// <summary>A single note is enough, wherever the player stops.</summary>
    public bool HasPlayed => _isPassed || IsPlaying || trainer?.Results.PlayCount > _playsPaid;

    private bool IsPlaying => _run is { HasHit: true } || _lesson.GetCurrentPage() is LearnImprovisePage { HasMusic: true };

    private NotesController Notes => game.Screen.Notes;

    /// <summary>
    /// On the course, a training without requested exercises neither repeats one nor shows results. For progressions, the results list
    /// levels, not exercises.
    /// </summary>
    private string TimeIsUpHelp =>
        trainer is { Exercise.RepeatsFailed: true } ? Localized.String("TIME_IS_UP_HELP", "You'll get this exercise again")
        : NavigationInfo.LessonPath || learn.Trainer is { IsProgression: true } ? ""
        : Localized.String("TIME_IS_UP_RESULTS", "You'll find this exercise in the results");

    public IEnumerator Begin()
    {
        game.EndPause();
        yield return Wait.Until(() => VadSceneManager.GetScene(VadScene.Startup) is null);
        _recorder = new RunRecorder(() => HasEarned);
        _lesson.Delegate = this;
        // Above the highway, but below the pause menu.
        game.canvas.Insert(1, _lesson);
        game.Screen.Visible = false;
        if (trainer is { HasGame: true }) yield return game.MeasureLatencyIfNeeded(_setup);
        _lesson.Begin(learn, Setup.Song.Id, trainer);
        yield return game.Cover.AnimateHide(.4f);
    }

    public void Step()
    {
        if (!_isLeaving) _recorder?.Step();
        if (_run is null) return;
        _run.Step();
        if (trainer is not null)
        {
            // Keep the player's hands on the guitar: continue after listening once or after mastering the piece, and give up after a long time.
            // Players who look for the notes by ear press Go themselves.
            if ((_run.WasHeard && !_run.Setup.IsByEar) || _run.Phase == RunPhase.Passed) _run.Go();
            else if (_run.Phase == RunPhase.Playing && _run.Tempo.Seconds > TrainerGame.LongestAttempt) _run.GiveUp();
            return;
        }
        if (_run.Phase != RunPhase.Playing || _hasSpoken) return;
        // First the player listens to the piece, then to the teacher, and then plays.
        _hasSpoken = true;
        if (_repeated is not null) game.Screen.Bar.Advise(Localized.String("DRILL_AGAIN", "Once more, without wrong notes."));
        else game.Screen.Bar.SetPlayInstructionAudio(_lesson.GetCurrentPage()!.learnSlide.voiceHref);
    }

    public void Hear(DetectionOutput heard)
    {
        if (_run is null) _lesson.HandleDetectionOutput(heard);
        else Notes.HandleDetectionOutput(heard);
    }

    public void Pause(bool isPaused)
    {
        if (isPaused) _lesson.Pause();
        else _lesson.Resume();
        Notes.Prehear.pausePrehear = isPaused || _run is not { Phase: not (RunPhase.Ready or RunPhase.Over) };
    }

    public void WillShowTuner() => _lesson.WillShowTuner();

    public void Go() => _run?.Go();

    public void ChooseTempo(int percentage)
    {
        _chosenTempo = percentage;
        _run?.ChooseTempo(percentage);
    }

    public void Restart()
    {
    }

    public void Exit()
    {
        _isLeaving = true;
        CloseTraining();
        _run?.Stop();
        _recorder?.End();
        _lesson.WillExit();
        GameInfo.Choose(GameInfo.choice with { LetsGo = false });
        game.StayOutOfFocus();
        game.StartTask(trainer is null ? Leave(null) : LeaveTraining(trainer));
    }

    public void Close()
    {
        CloseTraining();
        PlayTime.SaveTotalPlaytimeAndXPToDisk(HasEarned, Setup);
    }

    public void LearnControllerWillShowPage(LearnPage page)
    {
        if (page.learnSlide != _repeated) _repeated = null;
        // The player may have changed options on the last page.
        _setup = SetupOf(learn) with { HearsSingleNotes = page.HearsSingleNotes };
        _run = page is LearnGamePage { CompletesItself: false } drill ? NewRun(drill) : null;
        game.Screen.Visible = _run is not null;
        game.ListenWith(page as ITunerDelegate, page.HearsItself);
    }

    public void LearnControllerDidShowPage(LearnPage page)
    {
        _turnedAt = VadGameTime.TimeWithoutPause();
        if (_run is null) return;
        _run.Begin();
        game.Screen.Bar.BackPressed = _lesson.WayBack;
        game.Screen.Bar.SetPlayInstructionAudio(Instructions.For(_run.Setup));
        if (!_run.Setup.Layout.ForcePrehear) _run.Go();
    }

    public void LearnControllerWillHidePage(LearnPage page)
    {
        if (page is LearnVideoPage) _hasSeenFilm |= page.isCompleted;
        // A drill or an improvisation also ends if nobody plays.
        else _isPassed |= IsPlaying || (_run is null && page is not LearnImprovisePage && page.isCompleted);
        game.ListenWith(null);
    }

    public void LearnControllerDidHidePage(LearnPage page)
    {
        StopRun();
        if (_run is not null) Notes.ClearNotes();
        _run = null;
    }

    public void LearnControllerDidPressPause() => game.PressPause();

    public IEnumerator LearnControllerDidCover()
    {
        yield return game.Notices.ShowTransitionNotificationsIfNeeded(new RunReport { Setup = Setup, EarnsXP = HasEarned, TimeIsUpAt = _timeIsUpAt, TimeIsUpHelp = TimeIsUpHelp });
        _timeIsUpAt = null;
        game.PauseIfAlone();
        // Each exercise earns its own XP, because exercises keep coming after the player has left.
        _isPassed = false;
        _playsPaid = trainer!.Results.PlayCount;
        game.Screen.Goal.Refresh();
    }

    public void LearnControllerDidFinish()
    {
        if (_isLeaving) return;
        _isLeaving = _isPassed = true;
        StopRun();
        var progress = trainer is null ? KeepLesson() : null;
        _recorder!.End();
        game.StartTask(trainer is null ? Leave(progress) : LeaveTraining(trainer));
    }

    private static RunSetup SetupOf(Learn learn)
    {
        var setup = ChosenRun.Ways() with { Piece = GameInfo.activeAnnotation!, Song = GameInfo.songAnnotation!, Mode = PlayMode.Drill, IsLesson = true, IsInstantPause = learn.isInstantPauseMode };
        // Courses may use different names for the same piece, so use this lesson's name while it is open.
        return learn.displayName.Length > 0 ? setup.Named(learn.displayName) : setup;
    }

    private Run NewRun(LearnGamePage page)
    {
        var slide = (LearnSlideGame)page.learnSlide;
        _hasSpoken = false;
        var setup = learn.Trainer is { } kind ? TrainerGame.SetUp(_setup, slide, kind) : _setup with
        {
            Piece = APIClientSingleton.Instance.GetAnnotationById(slide.annotationId),
            Rules = SongRules.Of(slide.annotationId),
            // The on-screen guitar shows where to press, so its players start at once, and so does a player who knows the piece.
            Layout = new RunLayout { Repeats = 1, SubFrets = slide.subFrets, ForcePrehear = slide.playPrehear && !_setup.Instrument.IsVirtualGuitar && _repeated is null },
        };
        if (_chosenTempo > 0 && setup.CanChooseSpeed) setup = setup with { StartTempo = _chosenTempo };
        page.Loads = () => !Notes.Prehear.IsReady;
        var run = new Run(Notes, setup with { HidesFingers = FingerHints.AreHidden(setup) }) { Ended = end => DrillEnded(page, end) };
        game.Screen.Show(run);
        return run;
    }

    private void StopRun()
    {
        if (_run is null) return;
        _run.Stop();
        // Otherwise, the teacher would talk on, into the next page.
        game.Screen.Bar.SetPlayInstructionAudio("");
    }

    private void DrillEnded(LearnGamePage page, RunEnd end)
    {
        // A second try is enough: otherwise, some beginners would never get on.
        if (trainer is null && _repeated is null && _run!.HasStumbled)
        {
            _repeated = page.learnSlide;
            page.Finish(ResultOf(_run, isCompleted: false), LearnPage.Again);
            return;
        }
        var result = ResultOf(_run!, isCompleted: trainer is null || end == RunEnd.Finished);
        if (result.IsCompleted) game.Screen.Charge.SetSuccess();
        else if (_run!.HasHit) _timeIsUpAt = result.Reached / 100f;
        page.Finish(result);
    }

    /// <summary>Also saves what the player has reached in a game that isn't over yet.</summary>
    private void CloseTraining() => trainer?.Close(_run is { Phase: not RunPhase.Over } ? ResultOf(_run, isCompleted: false) : null);

    private static GameResult ResultOf(Run run, bool isCompleted)
    {
        // Notes that had to be shown don't count as found by ear.
        var tempo = isCompleted ? run.Tempo.Percentage : run is { Charge: RiffCharge charge, State.isRetired: false } ? charge.Reached : 0;
        return new GameResult(isCompleted, tempo, isCompleted ? 100 : Math.Min(99, tempo * 100 / run.Setup.TargetTempo), run.Score.Hits);
    }

    /// <summary>Saves the lesson as completed: that means its last drill, even if its pages have played others.</summary>
    private SongProgressInfo KeepLesson()
    {
        var drill = GameInfo.selectedDrillId ?? "";
        var count = APIClientSingleton.Instance.GetAnnotationInfo(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(drill)).drills.Length;
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = drill, practice = 100, bpm = count, tBpm = count }, AnnotationScoreType.Lesson);
        return new SongProgressInfo(drill, Setup.Song.DisplyName, PlayMode.Drill, PlayType.Learn, 0, 1, 1, 1, isPercentage: false);
    }

    /// <summary>On the course, returns to the menu. Otherwise, shows the results.</summary>
    private IEnumerator LeaveTraining(TrainerRun training)
    {
        GameInfo.SetTrainingGameOverInfo(training.Results.Sum(training.Seconds));
        if (NavigationInfo.LessonPath || training.Results.Rows.Count == 0)
        {
            yield return Leave(null);
            yield break;
        }
        yield return game.Veil.AnimateShow(.2f);
        game.EndPause();
        yield return game.Notices.ShowTransitionNotificationsIfNeeded(new RunReport { Setup = Setup, EarnsXP = HasEarned });
        yield return game.LoadResults(VadScene.GameOverTraining);
        CleanUp();
    }

    private IEnumerator Leave(SongProgressInfo? progress)
    {
        yield return game.Veil.AnimateShow(.2f);
        game.EndPause();
        yield return game.Notices.ShowTransitionNotificationsIfNeeded(new RunReport { Setup = Setup, CurrentProgress = progress, EarnsXP = HasEarned });
        yield return game.LoadMenu();
        CleanUp();
    }

    private void CleanUp()
    {
        _lesson.Destroy();
        game.Screen.Visible = true;
    }
}
