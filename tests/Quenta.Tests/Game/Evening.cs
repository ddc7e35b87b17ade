using Quenta.Audio;
using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Tests.Game;

/// <summary>A player with a guitar before the real game, from the choice of a piece on. He hits each note when it is under the line.</summary>
internal sealed class Evening : IDisposable
{
    private const double Lift = .05;

    private static readonly Lazy<Catalogue> Shipped = new(() => Catalogue.Read());

    private readonly Installation _installation = new();
    private readonly LiveGuitar _guitar = new();
    private float _line;

    public Evening()
    {
        Stage = new Headless();
        Device.Microphone = _guitar;
        VadPlayerPrefs.AddDetectionTime(200);
        APIClientSingleton.Instance.SetData(Shipped.Value);
        Scenes.Register(nameof(VadScene.Game), () => new GameController());
        Scenes.Register(nameof(VadScene.GameOver), () => new GameOverController());
        Scenes.Register(nameof(VadScene.Menu), () => new Scene());
    }

    public Headless Stage { get; }

    public NotesController Notes => Stage.Stage.Find<NotesController>()!;

    /// <summary>Leaves notes out.</summary>
    public Predicate<NoteObject> Plays { get; set; } = _ => true;

    public int Tempo => (int)Notes.Run.actualGameSpeedPercentage;

    public void Choose(string song, PlayMode mode, string? drill = null)
    {
        var annotation = APIClientSingleton.Instance.GetAnnotationById(song);
        GameInfo.SetSelectedAnnotation(annotation, mode, PlayType.Normal, SongType.Melody, onlyDrills: false, drill, learnObj: null);
        FrameTasks.Start(VadSceneManager.Instance.LoadGameScene());
        Stage.Run(1.5);
    }

    public void Press(Key key) => Stage.Stage.Input.Press(new KeyPress(key));

    public bool PlayUntil(Func<bool> condition, double longest)
    {
        for (var end = FrameTime.Now + longest; FrameTime.Now < end && !condition();)
        {
            Stage.Step();
            Strike();
        }
        return condition();
    }

    public void Dispose()
    {
        AudioController.StopMic();
        Stage.Dispose();
        _installation.Dispose();
        Device.Microphone = new NoMicrophone();
    }

    private void Strike()
    {
        var before = _line;
        _line = Notes.State.Line.VisibleCenter;
        // A jump is no motion.
        if (_line - before is <= 0 or > 1 || Notes.Run.isShowingPrehear) return;
        var ahead = Notes.State.Notes.InSight.ToArray().Select(note => note.noteObject).Where(note => note.startPosition > before).ToList();
        var due = ahead.Where(note => note.startPosition <= _line).ToList();
        if (due.Count == 0) return;
        var next = ahead.Find(note => note.startPosition > _line)?.startPosition ?? float.MaxValue;
        var seconds = (next - _line) / Notes.gameSpeed * 100 / Tempo - Lift;
        _guitar.Strike(due.Where(note => Plays(note)).Select(note => note.pitchNumber), Math.Min(1, seconds));
    }
}
