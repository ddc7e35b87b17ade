using System.Globalization;
using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;
using Quenta.Tests.Content;

namespace Quenta.Tests.Game;

/// <summary>
/// A player in the real game, starting with the choice of a piece. The player hits each note when it is under the line, on a guitar
/// with a microphone or on an on-screen instrument.
/// </summary>
internal sealed class Evening : IDisposable
{
    private const double Lift = .05;

    // The frame time of a slow machine.
    private const double Frame = 1 / 30.0;

    /// <summary>Notes are too late once the line is this far past them.</summary>
    private const float Reach = .1f;

    private readonly Installation _installation = new();
    private readonly SilentAudioOutput _speakers = new() { Played = [] };
    private float _line;
    private float? _struck;
    private (NoteObject? Note, double Time) _dueSince;

    public Evening(PlayerInstrument? instrument = null)
    {
        Stage = new Headless();
        Device.Audio = _speakers;
        Device.Microphone = Guitar;
        VadPlayerPrefs.AddDetectionTime(200);
        if (instrument is not null) VadPlayerPrefs.SetInstrument(instrument);
        APIClientSingleton.Instance.SetData(Items.Shipped);
        Scenes.Register(nameof(VadScene.Game), () => new GameController());
        Scenes.Register(nameof(VadScene.GameOver), () => new GameOverController());
        Scenes.Register(nameof(VadScene.Menu), () => new Scene());
    }

    public Headless Stage { get; }

    public LiveGuitar Guitar { get; } = new();

    public ScreenFingers Fingers { get; } = new();

    /// <summary>All sounds played so far.</summary>
    public List<(double Time, AudioClip Clip, float Volume)> Sounds => _speakers.Played!;

    public bool IsSilent => _speakers.IsSilent;

    public NotesController Notes => Stage.Stage.Find<NotesController>()!;

    /// <summary>Decides which notes the player hits.</summary>
    public Predicate<NoteObject> Plays { get; set; } = _ => true;

    /// <summary>Seconds that the player needs to find a note after it has reached the line.</summary>
    public double Hesitates { get; set; }

    /// <summary>The player uses a mouse on the on-screen instrument.</summary>
    public bool HasOnlyMouse { get; set; }

    /// <summary>The second of the piece under the line.</summary>
    public double Position => Notes.State.Line.VisibleCenter / Notes.gameSpeed;

    public int Tempo => (int)Notes.RunState.actualGameSpeedPercentage;

    /// <summary>Starts a song, a drill or an exercise, as the menu does.</summary>
    public void Choose(string song, PlayMode mode, string? drill = null, bool isExercise = false, Learn? learn = null)
    {
        var annotation = APIClientSingleton.Instance.GetAnnotationById(song);
        GameInfo.SetSelectedAnnotation(annotation, mode, PlayType.Normal, SongType.Melody, isExercise, drill, learn);
        FrameTasks.Start(VadSceneManager.Instance.LoadGameScene());
        Stage.Run(1.5);
    }

    public void Press(Key key) => Stage.Press(key);

    /// <summary>Leaves through the pause menu.</summary>
    public void Leave()
    {
        Press(Key.Escape);
        Stage.Run(1);
        Stage.Click("Exit");
    }

    public bool PlayUntil(Func<bool> condition, double longest)
    {
        for (var end = FrameTime.Now + longest; FrameTime.Now < end && !condition();)
        {
            Stage.Step(Frame);
            Fingers.Lift(Stage.Stage);
            if (HasOnlyMouse) Fingers.Click(Stage.Stage, Notes);
            else Strike();
        }
        return condition();
    }

    /// <summary>The program crashes, without saving anything more, and is started again later.</summary>
    public void Crash(string later)
    {
        _installation.Restart();
        Stage.Clock.SetNow(DateTime.Parse(later, CultureInfo.InvariantCulture));
    }

    public void Dispose()
    {
        AudioController.StopMic();
        Stage.Dispose();
        _installation.Dispose();
        Device.Microphone = new NoMicrophone();
        Device.Audio = new SilentAudioOutput();
    }

    /// <summary>Hits the notes that have reached the line, and lets them ring until shortly before the next one.</summary>
    private void Strike()
    {
        var line = Notes.State.Line.VisibleCenter;
        if (line < _line - 1) _struck = null;
        _line = line;
        if (!Notes.HasActiveHits()) return;
        var ahead = Notes.State.Notes.InSight.ToArray().Select(note => note.noteObject).Where(note => note.startPosition > (_struck ?? line - Reach - (float)Hesitates * Notes.gameSpeed * Tempo / 100)).ToList();
        var due = ahead.Where(note => note.startPosition <= line + .001f).ToList();
        if (due.Count == 0) return;
        if (_dueSince.Note != due[0]) _dueSince = (due[0], FrameTime.Now);
        if (FrameTime.Now - _dueSince.Time < Hesitates) return;
        _struck = due[^1].startPosition;
        var next = ahead.Find(note => note.startPosition > line + .001f)?.startPosition ?? float.MaxValue;
        var seconds = (next - line) / Notes.gameSpeed * 100 / Tempo - Lift;
        var played = due.Where(note => Plays(note)).ToList();
        if (Notes.Setup.Instrument.IsOnScreen) Fingers.Press(Stage.Stage, played);
        else Guitar.Strike(played.Select(note => note.pitchNumber), Math.Clamp(seconds, Lift, 1));
    }
}
