using System.Collections;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>The phases of a run.</summary>
public enum RunPhase
{
    /// <summary>Laid out, but still covered.</summary>
    Ready,

    /// <summary>The player listens to the piece, and can press Go to play it.</summary>
    Listening,

    Playing,

    /// <summary>The player has mastered the piece, and can press Go to continue.</summary>
    Passed,

    Over,
}

/// <summary>What the Go button offers.</summary>
public enum RunOffer
{
    None,

    /// <summary>Play the piece.</summary>
    Go,

    /// <summary>Listen to the piece again.</summary>
    ListenAgain,

    /// <summary>Continue with what follows.</summary>
    Next,
}

/// <summary>How a run ended.</summary>
public enum RunEnd
{
    /// <summary>Played to the end, or mastered.</summary>
    Finished,

    Failed,

    /// <summary>Not mastered after a long time.</summary>
    GivenUp,
}

/// <summary>
/// One run of a piece on the highway, with its rules. It moves on with what the player plays, until it ends; each new run is a new object.
/// It knows nothing of the screen: <see cref="GameScreen.Show"/> reads it.
/// </summary>
internal sealed partial class Run : INotesControllerDelegate
{
    private const float UnitsPerSecond = 2.5f;

    // Real seconds before the first note of Play, or before the other tracks if they start alone.
    private const float LeadIn = 3;
    private const float LeadInOfOthers = 1;
    private const float LongIntro = 3;

    /// <summary>The run ends when the left edge of the play line is this close to the end.</summary>
    private const float EndReach = 1;

    /// <summary>Seconds without any sign after which the player has probably left.</summary>
    internal const double LongestAbsence = 120;

    /// <summary>Below this opacity, notes can't be read.</summary>
    private const float Faded = .1f;

    /// <summary>The demonstration ends this many seconds early. Otherwise, the first note of the next pass would sound, too.</summary>
    private const double TimeToTurn = .25;

    private readonly NotesController _notes;
    private readonly WaitingCamera? _waiting;
    private readonly WaitingHelp? _help;
    private readonly double _duration;
    private readonly float _lastNote;
    private float _judgedUntil = float.NegativeInfinity;
    private bool _isMusicOver;
    private bool _hasEnded;
    private bool _isFinished;
    private double _lastSign = VadGameTime.TimeWithoutPause();
    private double _startedAt = double.NaN;
    private double _listensFrom;
    private RunState? _passed;

    public Run(NotesController notes, RunSetup setup)
    {
        _notes = notes;
        Tempo = new AdaptiveTempo(setup);
        Score = new PassScore(State);
        _ear = new EarPatience(State);
        State.isRetired = State.isLateWithInstantPauseMode = false;
        State.isMoving = true;
        Phase = RunPhase.Ready;
        _notes.resetAllVariablesForReloadScene();
        _notes.Delegate = this;
        _notes.Prehear.pausePrehear = true;
        _notes.RunState.actualGameSpeedPercentage = Tempo.Percentage;
        _notes.UpdateGameSpeed(UnitsPerSecond);
        _notes.LayoutGuitar(setup.Piece.Inline, setup);
        State.Setup = setup with { HasMetronome = setup.HasMetronome ?? !_notes.HasDrums };
        _duration = Math.Ceiling(_notes.totalDurationSeconds);
        // Without notes, the end can't be reached.
        _lastNote = _notes.noteObjects is [.., var last] ? last.startPosition : float.PositiveInfinity;
        if (!IsRiff && Setup.Mode != PlayMode.Play) _waiting = new WaitingCamera(_notes);
        if (Setup.IsInstantPause) _help = new WaitingHelp(_notes);
        Stretch = new PracticeStretch(_notes.oneIterLength);
        Charge = ChooseCharge();
        Offer = IsPlay ? RunOffer.None : RunOffer.Go;
        MoveTo(IsPlay ? PlayStart() : _notes.GetFirstActiveNoteXPos() / UnitsPerSecond);
    }

    public RunSetup Setup
    {
        get => _notes.Setup;
        set
        {
            var changesCharge = value.IsMastery != Setup.IsMastery;
            State.Setup = value;
            if (changesCharge) RefreshCharge();
            Changed?.Invoke();
        }
    }

    /// <summary>What the highway knows about the run.</summary>
    public RunState State => _notes.RunState;

    /// <summary>
    /// What the records say about the run. Options that the player changes after passing the piece are for the next run, and a player
    /// who hides the notes on the way hasn't played from memory.
    /// </summary>
    public RunState Result => _passed ?? ResultOf(Charge is PracticeCharge practice ? practice.HasShownNotes : Score.HasShownNotes);

    /// <summary>Called once. After that, nothing is judged.</summary>
    public Action<RunEnd>? Ended { get; set; }

    /// <summary>A riff or a part of it starts over after a long time, although nobody is playing.</summary>
    public Action? LeftAlone { get; set; }

    /// <summary>Called when the phase, the offer, the setup or the kind of charge changes. Everything else is read every frame.</summary>
    public Action? Changed { get; set; }

    /// <summary>The player has mastered the riff, and it continues faster by this percentage.</summary>
    public Action<int>? Climbed { get; set; }

    public Action<RunAdvice>? Advised { get; set; }

    /// <summary>Hides a jump to another position.</summary>
    public Func<Action, IEnumerator> Behind { get; set; } = AtOnce;

    /// <summary>A voice is telling the player what to do, so don't offer other help.</summary>
    public Func<bool> IsInstructed { get; set; } = static () => false;

    public RunPhase Phase
    {
        get;
        private set
        {
            field = value;
            _notes.RunState.isShowingPrehear = value == RunPhase.Listening;
            _notes.SetActiveHits(value is RunPhase.Playing or RunPhase.Passed);
            Changed?.Invoke();
        }
    }

    /// <summary>What the Go button does now.</summary>
    public RunOffer Offer
    {
        get;
        private set
        {
            field = value;
            Changed?.Invoke();
        }
    }

    public AdaptiveTempo Tempo { get; }

    public PassScore Score { get; }

    public Charge Charge { get; private set; }

    public PracticeStretch Stretch { get; }

    /// <summary>The instrument sounds out of tune.</summary>
    public bool IsOutOfTune { get; private set; }

    /// <summary>Without any hit, the player hasn't really played, and earns no XP.</summary>
    public bool HasHit { get; private set; }

    /// <summary>While the highway waited, the player hit a wrong note. The first note or chord is forgiven, and so is taking time.</summary>
    public bool HasStumbled { get; private set; }

    /// <summary>The player has failed this song or started over before. Leaving it in the middle then earns XP, too.</summary>
    public bool IsRetry { get; init; }

    /// <summary>The playing time earns XP if the run stops now. A song in Play earns nothing if the player just leaves it before its end.</summary>
    public bool EarnsXP => HasHit && (!IsPlay || IsRetry || _hasEnded);

    /// <summary>The player has done something recently. Otherwise, the player has probably left, and the time doesn't count.</summary>
    public bool HasPlayer => VadGameTime.TimeWithoutPause() - _lastSign < LongestAbsence;

    /// <summary>The percentage of the piece that counts if the run ends now.</summary>
    public int Reached => Phase == RunPhase.Passed || _isFinished ? 100 : Charge is PracticeCharge { Best: < 100 } charge ? charge.Best : 0;

    /// <summary>Seconds since the piece started to move, without pauses.</summary>
    public double Duration => double.IsNaN(_startedAt) ? 0 : VadGameTime.TimeWithoutPause() - _startedAt;

    /// <summary>The player has listened to the whole piece, and hasn't played since.</summary>
    public bool WasHeard => Phase == RunPhase.Listening && VadGameTime.TimeWithoutPause() - _listensFrom > _notes.oneIterLength * 100 / Tempo.Percentage - TimeToTurn;

    /// <summary>Seconds left to find the notes by ear; none when the notes are visible.</summary>
    public int? SecondsToFind => Setup.IsByEar && !State.isRetired && Phase is RunPhase.Listening or RunPhase.Playing ? (int)Math.Ceiling(_ear.Left) : null;

    /// <summary>The position in a recording, in seconds, that must leave the loudspeaker now.</summary>
    public double TrackSecond => _notes.State.Line.Center / UnitsPerSecond + Setup.OutputToInputDelay;

    public bool CanPause => Phase is not (RunPhase.Ready or RunPhase.Over) && !Turns;

    /// <summary>
    /// The highway waits for the player, or the player's first note has come. This goes on after the end, because a run can be lost before
    /// a slow player's first note.
    /// </summary>
    public bool IsPlayersTurn => Phase is RunPhase.Playing or RunPhase.Over && !IsInstructed() && (_waiting?.IsWaiting ?? _notes.PlayLinePosition() > _notes.GetFirstActiveNoteXPos());

    private bool IsRiff => Setup.IsRiff;

    /// <summary>The piece is played once, without listening to it first.</summary>
    private bool IsPlay => Setup.Mode == PlayMode.Play && !IsRiff;

    /// <summary>Starts the piece. Call it when the screen is uncovered.</summary>
    public void Begin()
    {
        _notes.Prehear.pausePrehear = false;
        _startedAt = VadGameTime.TimeWithoutPause();
        _listensFrom = _startedAt + LeadInToListen;
        _ear.Begin();
        if (IsPlay)
        {
            Phase = RunPhase.Playing;
            _notes.Accompany(PlayStart());
        }
        else Phase = RunPhase.Listening;
    }

    /// <summary>Call it once a frame, unless the game is paused.</summary>
    public void Step()
    {
        if (Phase != RunPhase.Ready) Move();
        if (Phase == RunPhase.Playing) _help?.Step();
        // A player who listens to the teacher isn't late.
        if (IsInstructed() && !_notes.Help.IsShowing) State.lastNotePlayTime = VadGameTime.TimeWithoutPause();
        if (Phase is not (RunPhase.Listening or RunPhase.Playing)) return;
        FollowEar();
        CheckEnd();
        if (IsRiff && _ear.IsOver) GiveUp();
    }

    /// <summary>Ends the run and its music from outside, for example when the player leaves.</summary>
    public void Stop()
    {
        Phase = RunPhase.Over;
        _notes.Prehear.pausePrehear = true;
    }

    /// <summary>Ends the run because it has taken too long.</summary>
    public void GiveUp() => End(RunEnd.GivenUp);

    private void End(RunEnd end)
    {
        if (Phase == RunPhase.Over) return;
        Phase = RunPhase.Over;
        _hasEnded = true;
        _isFinished = end == RunEnd.Finished;
        Ended?.Invoke(end);
    }

    private Charge ChooseCharge()
    {
        var notes = Math.Max(1, _notes.sequenceNoteCount);
        if (Setup.Mode == PlayMode.Practice) return new PracticeCharge(Setup, Score, Tempo, _notes.Range, notes);
        if (Setup.IsLesson && _waiting is not null) return new LessonCharge(notes);
        if (IsRiff) return new RiffCharge(State, Tempo, _notes.oneIterLength, notes) { NotesInStroke = Setup.Layout.Training == TrainingPlay.Chords ? NotesInStroke() : 1 };
        if (Setup.Mode != PlayMode.Play) return new WaitingCharge(State);
        return Setup.IsMastery || Tempo.Percentage > 100 ? new SurvivalCharge(Score.Counts, notes) : new PlayCharge(Score.Counts, notes);
    }

    private float NotesInStroke()
    {
        var notes = _notes.noteObjects.Where(static note => note.isPlayable).ToList();
        return (float)notes.Count / Math.Max(1, notes.DistinctBy(static note => note.startPosition).Count());
    }

    /// <summary>The time in the song at which Play starts: shortly before the first note, or before the other tracks if they have a long intro.</summary>
    private double PlayStart()
    {
        var first = _notes.GetFirstActiveNoteXPos();
        var others = _notes.GetFirstAudioNoteXPos();
        var (start, lead) = first - others > LongIntro ? (others, LeadInOfOthers) : (first, LeadIn);
        return start / UnitsPerSecond - lead * Tempo.Percentage / 100;
    }

    private void Move()
    {
        var seconds = FrameTime.Delta * Tempo.Percentage / 100;
        if (_waiting is not null) WaitForPlayer(seconds);
        // Follow the music while it plays.
        else if (!_isMusicOver) MoveTo(_notes.GetPrehearSongTime());
        else _notes.MovedToOffset(_notes.State.Line.Camera + seconds * UnitsPerSecond);
        if (IsRiff) StayInStretch();
    }

    private void WaitForPlayer(float seconds)
    {
        if (Phase == RunPhase.Listening)
        {
            // A short exercise can be seen as a whole, so it stands still. The on-screen guitar shows only what is due.
            if (Setup.Instrument.IsVirtualGuitar || !_notes.IsWholeInSight) MoveTo(_notes.GetPrehearSongTime());
            return;
        }
        _notes.RunState.isMoving = _waiting!.Step(seconds);
        if (Charge is LessonCharge && _waiting.IsAtEnd && Phase == RunPhase.Playing) End(RunEnd.Finished);
        if (Charge is not WaitingCharge charge || !_waiting.HasMoved || Phase != RunPhase.Playing) return;
        // The notes return while the highway waits. A player who reads them then doesn't play by heart.
        var counts = !Setup.IsByHeart || _notes.State.NoteAlpha < Faded;
        if (_notes.RunState.isMoving) charge.Move(counts ? seconds : 0, _waiting.IsAtEnd);
        else if (_waiting.IsWaiting) charge.Wait(seconds);
        JudgeCharge();
    }

    /// <summary>Aligns the second that is heard now with the visible play line.</summary>
    private void MoveTo(double songTime) => _notes.MovedToOffset(
        (float)(songTime - Setup.DetectionDelay * Tempo.Percentage / 100) * UnitsPerSecond - _notes.PlayLineXOffset() - PlayLine.Width / 2);

    private void CheckEnd()
    {
        // While the player listens, the music decides when the piece is over.
        if (_waiting is not null && Phase == RunPhase.Listening) return;
        var line = _notes.PlayLinePosition();
        // The last note must have been judged, even if it is short. The highway judges after this step.
        var isLastJudged = _judgedUntil > _lastNote;
        _judgedUntil = line;
        if ((line + EndReach) / UnitsPerSecond < _duration || !isLastJudged) return;
        if (IsPlay) End(RunEnd.Finished);
        else BeginAgain();
    }

    /// <summary>All passes are over. A riff starts over.</summary>
    private void BeginAgain()
    {
        if (!IsRiff)
        {
            End(RunEnd.GivenUp);
            return;
        }
        JumpTo(Stretch.From);
        CheckAbsence(LongestAbsence);
    }

    private void CheckAbsence(double longest)
    {
        var now = VadGameTime.TimeWithoutPause();
        // A player who is looking for the notes may have struck only wrong ones.
        if (now - Math.Max(_lastSign, _notes.State.StruckAt) < longest) return;
        _lastSign = now;
        LeftAlone?.Invoke();
    }
}
