/*
 * Plays the game in tests without sound or screen. The constructor replaces the devices and
 * registers the scenes, Open chooses a lesson or trainer and loads the game scene, and LearnUntil
 * then advances frame by frame. On a page it hasn't seen, the pupil calls Met and may make a
 * mistake; on later frames it does what the page asks. Answers go straight to the lesson, the
 * tuner callbacks or the NotesController as ready detection results, so no audio is analyzed.
 * Dispose must run, because devices and preferences are shared with other tests.
 */
using Quenta.Audio;
using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Lessons;
using Quenta.Menu;
using Quenta.Platform;
using Quenta.Tests.Content;
using Quenta.Tests.Game;

namespace Quenta.Tests.Lessons;

/// <summary>A player in the real game scene who does what the pages of a lesson ask for. The notes are heard at once.</summary>
internal sealed class Pupil : IDisposable
{
    private const double Frame = 1 / 30.0;

    private readonly Installation _installation = new();
    /// <summary>
    /// Slides whose page has appeared before. They decide between Meet and Do, so a slide that is
    /// reached again through Back is simply played.
    /// </summary>
    private readonly HashSet<LearnSlide> _known = [];
    private readonly ScreenFingers _fingers = new();
    /// <summary>
    /// The fixed seed makes hits, misses and timing the same in each run.
    /// </summary>
    private readonly Random _luck = new(1);
    /// <summary>
    /// The earliest time for the next strike on the highway when no HitRate is set.
    /// </summary>
    private double _nextNote;
    /// <summary>
    /// Start position of the last chord that was hit or deliberately missed. Notes up to here are
    /// not considered again.
    /// </summary>
    private float _struck;
    /// <summary>
    /// Where the play line was when last looked at, to notice a restart.
    /// </summary>
    private float _line;
    /// <summary>
    /// Seconds by which the next strike is late, or early if negative. It starts at 0, so the first
    /// strike is on time.
    /// </summary>
    private float _off;

    public Pupil(Instrument instrument = Instrument.Guitar, bool isVirtual = false)
    {
        // The installation is a field and therefore exists before the stage and the preferences
        // set below.
        Stage = new Headless();
        // Without a microphone, the game would pause.
        Device.Microphone = new StillMicrophone();
        VadPlayerPrefs.SetInstrument(new PlayerInstrument(instrument, isVirtual));
        VadPlayerPrefs.AddDetectionTime(200);
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Scenes.Register(nameof(VadScene.Game), () => new GameController());
        Scenes.Register(nameof(VadScene.GameOverTraining), () => new TrainingGameOverController());
        // An empty scene stands in for the menu, so that leaving a lesson has somewhere to go.
        Scenes.Register(nameof(VadScene.Menu), () => new Scene());
    }

    /// <summary>Called for every page that appears for the first time.</summary>
    public Action<LearnPage>? Met { get; set; }

    /// <summary>The player starts with a wrong note on each page, and sometimes goes back once.</summary>
    public bool IsCareless { get; set; }

    /// <summary>Share of chords and notes hit on the highway, 30 ms early or late. Null: all are hit, as soon as they can be.</summary>
    public double? HitRate { get; set; }

    /// <summary>
    /// Null unless the open lesson is run by a TrainerRun.
    /// </summary>
    public TrainerRun? Trainer => Lesson?.Trainer as TrainerRun;

    public Headless Stage { get; }

    public LearnController? Lesson => Stage.Stage.Find<LearnController>();

    /// <summary>
    /// Null while the lesson isn't at rest, for example between two pages. Callers wait for a page
    /// with this and don't play into a transition.
    /// </summary>
    public LearnPage? Page => Lesson is { IsAtRest: true } lesson ? lesson.GetCurrentPage() : null;

    /// <summary>Every lesson of the current course, in order.</summary>
    public static IEnumerable<HJChallenge> Lessons => APIClientSingleton.Instance.HJList().Challenges.Where(challenge => challenge.learn is { learnType: LearnType.Default });

    /// <summary>Opens a lesson as the course does.</summary>
    public void Open(HJChallenge lesson)
    {
        var info = APIClientSingleton.Instance.GetAnnotationInfo(lesson.parts[0].song.Annotations[0].Id);
        // The choice has to be made before the scene is loaded, since the lesson that opens is the
        // chosen one. The drill comes from the first annotation of the first part.
        GameInfo.Choose(DrillRules.OfCourse(DrillRules.FirstOfChallenge(info, isLesson: true, isLed: false, GameMode.Normal)!.annotationId, lesson.learn, new Choice { ChallengeId = lesson.id })!);
        FrameTasks.Start(VadSceneManager.Instance.LoadGameScene());
        Stage.RunUntil(() => Page is not null, 10, Frame);
    }

    /// <summary>Opens a trainer as its tab in the menu does.</summary>
    /// <param name="challenge">The step of the course that requires it.</param>
    /// <param name="mode">The mode, unless a step of the course sets it.</param>
    public void Open(TrainerItem trainer, HJChallenge? challenge = null, GameMode mode = GameMode.Normal)
    {
        LearnControllerData.trimTrainingAnnotationsForGuitarMode(Items.Shipped);
        // A step of the course brings its own mode, which wins over the parameter, and what it
        // requires of this trainer.
        GameInfo.Choose(trainer.Chosen(new Choice { Mode = challenge?.Mode ?? mode, IsOfCourse = challenge is not null }, challenge?.ToTrain(trainer)));
        FrameTasks.Start(VadSceneManager.Instance.LoadGameScene());
        Stage.RunUntil(() => Page is not null, 10, Frame);
    }

    /// <summary>Leaves through the pause menu.</summary>
    public void Leave()
    {
        // Waits for a page that is still open. The method returns right after the click, so
        // callers must let the stage run until the lesson has gone.
        Stage.RunUntil(() => Page is { isCompleted: false }, 10, Frame);
        Stage.Press(Key.Escape);
        Stage.Run(1);
        Stage.Click("Exit");
    }

    /// <summary>Does what the open page asks for, frame by frame.</summary>
    public bool LearnUntil(Func<bool> condition, double longest)
    {
        // The time limit is in game time, not real time. The condition is checked before each
        // frame and once more at the end, so the result is true even if it was met in the last
        // frame.
        for (var end = FrameTime.Now + longest; FrameTime.Now < end && !condition();)
        {
            Stage.Step(Frame);
            // Fingers pressed in an earlier frame are lifted first, so that the next press is a
            // new one.
            _fingers.Lift(Stage.Stage);
            if (Page is not { isCompleted: false } page) continue;
            // The first frame of a page belongs to Meet, so the right answer comes one frame later
            // at the earliest.
            if (_known.Add(page.learnSlide)) Meet(page);
            else Do(page);
        }
        return condition();
    }

    /// <summary>
    /// Needs an open lesson and a pitch within the detected range, as the arrays start at
    /// LowestPitch. The note is struck and ringing in a single detection.
    /// </summary>
    public void Play(int pitch)
    {
        var heard = DetectionOutput.Silence();
        heard.noteStrikes[pitch - DetectionOutput.LowestPitch] = heard.noteRingings[pitch - DetectionOutput.LowestPitch] = true;
        Lesson!.HandleDetectionOutput(heard);
    }

    public void Dispose()
    {
        // The microphone is stopped while the stage and the fake device still exist. The static
        // devices are then replaced, so that the next test doesn't inherit them.
        AudioController.StopMic();
        Stage.Dispose();
        _installation.Dispose();
        Device.Microphone = new NoMicrophone();
        Device.Audio = new SilentAudioOutput();
    }

    private void Meet(LearnPage page)
    {
        Met?.Invoke(page);
        if (!IsCareless) return;
        // Slides 4, 9, 14 and so on are left through Back, if it is shown. As Meet runs once per
        // slide, this can't loop. Otherwise the pupil plays a semitone too high: key - 7 here,
        // where Do answers with key - 8.
        if (page.learnSlide.index % 5 == 4 && Stage.Stage.FindWords("Back") is { IsShown: true }) Stage.Click("Back");
        else if (page is LearnInteractivePage { Walk: { } walk }) Play(walk.Current.Notes[0].pitchNumber + 1);
        else if (page is LearnPianoPage { Due: { } key } piano) ((ITunerDelegate)piano).AudioControllerDidReceiveTunerData(null!, key - 7, 0, 0, "", "", 0);
    }

    private void Do(LearnPage page)
    {
        // The order matters: pages that expect a certain key come before those that accept any,
        // and what asks for no playing, such as an interactive page without a walk, is confirmed
        // with Enter.
        switch (page)
        {
            case LearnGamePage:
                PlayGame(Stage.Stage.Find<NotesController>()!);
                break;
            case LearnInteractivePage { Walk: { } walk }:
                foreach (var note in walk.Current.Notes) Play(note.pitchNumber);
                break;
            case StringPage tuned:
                ((ITunerDelegate)tuned).AudioControllerDidReceiveTunerData(null!, 0, 0, 0, tuned.StringName, "", 0);
                break;
            case LearnPianoPage { Due: { } key } piano:
                ((ITunerDelegate)piano).AudioControllerDidReceiveTunerData(null!, key - 8, 0, 0, "", "", 0);
                break;
            case LearnPianoPage { learnSlide: LearnSlidePiano { detectAnyNote: true } } any:
                ((ITunerDelegate)any).AudioControllerDidReceiveTunerData(null!, 52, 0, 0, "", "", 0);
                break;
            default:
                Stage.Press(Key.Enter);
                break;
        }
    }

    /// <summary>Plays the notes that the highway waits for.</summary>
    private void PlayGame(NotesController notes)
    {
        if (!notes.HasActiveHits() || FrameTime.Now < _nextNote) return;
        if (HitRate is not null)
        {
            PlayInTime(notes);
            return;
        }
        var due = notes.GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange: true);
        if (due.Count == 0) return;
        // Leaves a tenth of a second between strikes, three frames, so the same notes aren't
        // struck again in the next frame.
        _nextNote = FrameTime.Now + .1;
        if (notes.Setup.Instrument.IsOnScreen)
        {
            _fingers.Press(Stage.Stage, due.Select(note => note.noteObject).ToList());
            return;
        }
        Strike(notes, due.Select(note => note.noteObject));
    }

    private void PlayInTime(NotesController notes)
    {
        var line = notes.State.Line.Center;
        // The piece has restarted.
        if (line < _line - 1) _struck = line;
        _line = line;
        // Turns seconds into distance on the highway. At a game speed of 100 and 50 percent, .03
        // seconds are 1.5 units. A negative value makes notes due before they reach the line.
        var late = _off * notes.gameSpeed * notes.RunState.actualGameSpeedPercentage / 100;
        var due = notes.State.Notes.InSight.ToArray().Select(note => note.noteObject).Where(note => note.isPlayable && note.startPosition > _struck && note.startPosition + late <= line).ToList();
        if (due.Count == 0) return;
        // Set even if the dice then decide on a miss, so a missed chord isn't tried again. The
        // first note in sight is taken as the earliest; a later chord that is already due follows
        // in the next frame.
        _struck = due[0].startPosition;
        _off = _luck.Next(2) == 0 ? -.03f : .03f;
        // The dice are thrown once per chord, so it is hit or missed as a whole.
        if (_luck.NextDouble() < HitRate) Strike(notes, due.Where(note => note.startPosition == _struck));
    }

    private static void Strike(NotesController notes, IEnumerable<NoteObject> struck)
    {
        var heard = DetectionOutput.Silence();
        // All notes go into one detection, unlike separate calls of Play, so a chord arrives as
        // struck together.
        foreach (var note in struck) heard.noteStrikes[note.pitchNumber - DetectionOutput.LowestPitch] = heard.noteRingings[note.pitchNumber - DetectionOutput.LowestPitch] = true;
        notes.HandleDetectionOutput(heard);
    }

    /// <summary>A connected microphone that hears nothing.</summary>
    private sealed class StillMicrophone : IMicrophone
    {
        public IReadOnlyList<MicrophoneDevice> Devices => [new("Built-in", AudioController.sampleRate, AudioController.sampleRate)];

        public bool IsRecording { get; private set; }

        /// <summary>
        /// The position never advances, so no new samples seem to arrive while recording.
        /// </summary>
        public int Position => 0;

        public bool Start(string device, int seconds, int rate) => IsRecording = true;

        public void Read(Span<float> to, int position) => to.Clear();

        public void End() => IsRecording = false;
    }
}
