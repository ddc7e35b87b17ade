using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>
/// The note highway. The game lays out a run, moves the camera each frame, and is told what was played; everything else happens here.
/// In each frame, the game moves first, and then notes become final or missed.
/// </summary>
public sealed partial class NotesController : View
{
    /// <summary>The position of the play line, as a share of the visible width.</summary>
    private const float PlayLinePlace = .1f;

    private readonly NoteJudge _judge;
    private readonly NoteFinder _finder;
    private readonly Metronome _metronome;
    private INotesControllerDelegate? _delegate;
    private NoteParserInfo _info = new();
    private float _firstAudioNotePosition;
    private string _melodyId = "";

    public NotesController()
    {
        Anchor = Anchor.Fill;
        Overflow = 0;
        _judge = new NoteJudge(State) { OnWrongNote = pitch => HearWrongNote(pitch) };
        _finder = new NoteFinder(State);
        _metronome = new Metronome(State) { OnLoop = () => Delegate?.NotesControllerDidLoop() };
        Prehear = new Prehear(RunState) { OnFinished = () => Delegate?.PrehearFinishwd(), OnOwnNote = FlashNote };
        Area = InstrumentArea.New(Setup.Instrument, State);
        Children = [Area, Help = new FretboardHelp { Area = Area }];
    }

    /// <summary>Everything visible. The game adds the charge and the darkness.</summary>
    public HighwayState State { get; } = new();

    /// <summary>Information from the game about the run.</summary>
    public RunState RunState => State.RunState;

    /// <summary>The current piece, instrument and rules.</summary>
    public RunSetup Setup => State.Setup;

    /// <summary>Plays the piece itself.</summary>
    public Prehear Prehear { get; }

    public PracticeRange Range => State.Range;

    /// <summary>The instrument that the notes move along.</summary>
    public InstrumentArea Area { get; private set; }

    /// <summary>Appears while the highway waits for the player.</summary>
    public FretboardHelp Help { get; }

    public INotesControllerDelegate? Delegate
    {
        get => _delegate;
        set => _delegate = _judge.Delegate = value;
    }

    /// <summary>Highway units per second at the written tempo.</summary>
    public float gameSpeed { get; private set; } = 1;

    /// <summary>The notes of all passes.</summary>
    public NoteObject[] noteObjects => _info.noteObjects;

    public float totalDurationSeconds => _info.totalDurationSeconds;

    /// <summary>The length of a pass in seconds.</summary>
    public float oneIterLength => _info.oneIterLength;

    /// <summary>A whole pass fits between the play line and the right edge.</summary>
    public bool IsWholeInSight => oneIterLength * gameSpeed <= (1 - PlayLinePlace) * Area.SightWidth;

    public int sequenceNoteCount => _info.sequenceNoteCount;

    /// <summary>The piece has a drum track.</summary>
    public bool HasDrums => _metronome.HasDrums;

    /// <summary>Whether the last beat clicked.</summary>
    public bool isMetronome => _metronome.isMetronome;

    private float LineOffset => (PlayLinePlace - .5f) * Area.SightWidth;

    /// <summary>The current speed of the play line in units per second.</summary>
    private float Speed => gameSpeed * RunState.actualGameSpeedPercentage / 100;

    /// <summary>Lays out a run. Set the speed before. The notes appear after <see cref="MovedToOffset"/>.</summary>
    public void LayoutGuitar(MusicSheet song, RunSetup setup)
    {
        var layout = setup.Layout;
        ShowInstrument(setup.Instrument);
        RunState.Setup = setup;
        var isDrill = song.Id.Contains(".drill");
        var playTrack = !isDrill && APIClient.IsRhythmTwin(song.Id) ? PieceTracks.Rhythm : 0;
        var melodyId = isDrill ? song.Id : APIClient.MelodyId(song.Id);
        var whole = isDrill && !setup.IsExercise ? PieceTracks.WholeOf(song) : song;
        State.Spelling = whole.GetSpelling(layout.SubFrets);
        var options = new SheetOptions
        {
            Speed = gameSpeed, Spelling = State.Spelling, Lines = Area, SubFrets = layout.SubFrets, Repeats = layout.Repeats, Track = playTrack,
            Training = layout.Training, TrainingLevel = layout.TrainingLevel, Pattern = layout.Pattern, Setup = setup,
        };

        ClearNotes();
        _judge.DontAnimateMisses = Prehear.cancelPlayTrack = Prehear.cancelOtherTrack = false;
        _ball = 0;
        State.Line.Offset = LineOffset;
        _info = NotesParser.InfoFromSong(song, options);
        State.Notes.Fill(_info.noteObjects.Select(note => new NoteView(note)));
        State.Beats.Fill(_info.beatIndicatorObjects);
        State.Onsets.Fill(_info.playEventIndicatorObjects);
        State.Pedals.Fill(_info.pedalIndicatorObjects);
        State.Chords.Fill(_info.chordObjects);
        State.Ball = _info.ballPath;
        Range.Fill(_info, gameSpeed);
        Area.Prepare(_info.noteObjects, whole == song ? _info.noteObjectsOneIter : NotesParser.InfoFromSong(whole, new SheetOptions { Lines = Area, Repeats = 1, Setup = setup }).noteObjects);

        LayoutPrehear(melodyId, playTrack, options, layout);
        MovedToOffset(State.Line.Camera);
        // The game will place the camera before the first beat.
        _metronome.Reset();
    }

    /// <summary>Follows the camera. Call it once a frame, and after every jump.</summary>
    public void MovedToOffset(float offset)
    {
        if (!IsActive) return;
        if (offset < State.Line.Camera) _metronome.Reset();
        var speed = offset > State.Line.Camera ? Speed : 0;
        State.Line.Camera = Area.CameraX = offset;
        State.Line.Speed = Speed;
        State.Line.Delay = Setup.DetectionDelay * Speed;
        var reach = Math.Max(10, Area.SightWidth / 2 + 1);
        State.LookAt(offset - reach, offset + reach);
        _metronome.Step(speed, canClick: !Prehear.pausePrehear && !Prehear.mutePrehearNotes);
    }

    /// <summary>Forgets what was played. Nothing is in sight until the highway moves.</summary>
    public void ClearNotes()
    {
        _judge.Forget();
        _metronome.Reset();
        State.Clear();
    }

    public void UpdateGameSpeed(float speed) => gameSpeed = _judge.Speed = Prehear.Speed = speed;

    /// <summary>Resets everything before a new run.</summary>
    public void resetAllVariablesForReloadScene()
    {
        ClearNotes();
        Prehear.Reset();
        _judge.Reset();
        Help.HideAnimated();
        _helpAlpha = -1;
        State.Darkness = 0;
        State.PlayLineAlpha = 1;
        State.IsListening = State.IsPassed = false;
    }

    private void ShowInstrument(PlayerInstrument instrument)
    {
        if (instrument == Setup.Instrument) return;
        Area.Destroy();
        Insert(0, Area = Help.Area = InstrumentArea.New(instrument, State, pitch => HandleVirtualGuitar(pitch - LowestPitch)));
        // The game needs its size before the next layout.
        Place(Bounds);
    }

    /// <summary>Collects the notes that the highway plays: all tracks, or only the player's if the player starts at once.</summary>
    private void LayoutPrehear(string melodyId, int playTrack, SheetOptions options, RunLayout layout)
    {
        var isFirstHeard = layout.ForcePrehear || Setup.IsRiff;
        var melody = playTrack == 0 ? _info : PieceTracks.LayOut(melodyId, options with { Track = 0 });
        var rhythm = playTrack == PieceTracks.Rhythm ? _info : PieceTracks.LayOutRhythm(melodyId, options);
        var keepsTempo = layout.FixedDrums && Setup.IsRiff && Setup.Mode != PlayMode.Practice;
        var drums = PieceTracks.LayOutDrums(melodyId, options with { Tempo = keepsTempo ? melody?.startTempo ?? 0 : 0 });

        var all = PieceTracks.Merge(melody?.noteObjectsOneIter, rhythm?.noteObjectsOneIter, drums?.noteObjectsOneIter);
        _firstAudioNotePosition = all.Length == 0 ? 0 : all[0].startPosition;
        _metronome.HasDrums = drums is { noteObjectsOneIter.Length: > 0 };
        Prehear.PlayTrack = playTrack;
        Prehear.SetNotes(isFirstHeard || Setup.Mode == PlayMode.Play ? all : _info.noteObjectsOneIter, melody?.pedalIndicatorObjects ?? []);
        _melodyId = melodyId;
        var isTraining = layout is { Training: TrainingPlay.Chords or TrainingPlay.Scales, TrainingLevel: >= 0 };
        if (isFirstHeard || isTraining || (Setup is { Mode: PlayMode.Drill, IsLesson: false })) PlayNotePrehear(melodyId);
        else Prehear.cancelPlayNotes = true;
    }

    protected override void OnLateStep()
    {
        StayInPlace();
        Prehear.Step();
        Area.TakesTouches = !Prehear.pausePrehear;
        if (_judgesNotes) _judge.Step(canMiss: !Prehear.pausePrehear && !IsListeningToRiff);
        StepAids();
    }

    /// <summary>When the window's shape changes, keeps the line at its note and at its place on the screen.</summary>
    private void StayInPlace()
    {
        if (State.Line.Offset == LineOffset) return;
        var position = State.Line.Position;
        State.Line.Offset = LineOffset;
        State.Line.Camera = Area.CameraX = position - LineOffset;
    }

    /// <summary>The player has left the game, so stop all sounds.</summary>
    protected override void OnDeactivate() => Prehear.Reset();

    protected override void OnDestroy()
    {
        Prehear.Dispose();
        _metronome.Dispose();
    }
}
