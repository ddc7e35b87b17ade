using System.Collections;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>
/// Plays the piece itself: the notes of all tracks in sync with the song's clock, and the recorded band if there is one. The player
/// listens to it, or is accompanied by it. It ends after one pass.
/// </summary>
public sealed class Prehear(RunState run) : IDisposable
{
    private const float OwnGain = 1.3f;

    // Real seconds before the first note, at any tempo.
    private const double LeadIn = 5;
    private const double LeadInListening = 2;
    private const double LeadInWaiting = 1;

    /// <summary>Notes that are later than this are skipped.</summary>
    private const double TooLate = .05;

    private const double CountIn = 2;

    /// <summary>A player may be early after the count-in, too, so the first note already counts this many seconds before its end.</summary>
    private const double Early = .1;

    private const float ClickVolume = .4f;
    private const double LastRing = .4;

    private readonly NotePlayer _player = new(OwnGain);
    private readonly AudioSource _clicks = new();
    private NoteObject[] _notes = [];
    private FrameTask? _task;
    private string _annotationId = "";
    private bool _hasJumped;
    private bool _countsAloud;

    /// <summary>Pauses everything, for example while the game is paused.</summary>
    public bool pausePrehear;

    /// <summary>Mutes the notes, but everything else continues.</summary>
    public bool mutePrehearNotes;

    /// <summary>Stops the piece. Also true while no piece is playing.</summary>
    public bool cancelPlayNotes = true;

    /// <summary>Leaves out the player's track.</summary>
    public bool cancelPlayTrack;

    /// <summary>Leaves out the other tracks.</summary>
    public bool cancelOtherTrack;

    public SongClock Clock { get; } = new();

    public AnnotationBackgroundMusicPlayer Band { get; } = new();

    /// <summary>The track that the player plays.</summary>
    public int PlayTrack { get => _player.PlayTrack; set => _player.PlayTrack = value; }

    /// <summary>Highway units per second at the written tempo.</summary>
    public float Speed { get; set; } = 1;

    public Action? OnFinished { get; set; }

    /// <summary>A note of the player's track starts to sound.</summary>
    public Action<NoteObject>? OnOwnNote { get; set; }

    /// <summary>The recorded band, if any, is loaded, so the piece can start.</summary>
    public bool IsReady { get; private set; } = true;

    /// <summary>Nothing can be hit: before the start, during a pause, and while counting in, except for its last moment.</summary>
    internal bool IsHeld { get; private set; } = true;

    /// <summary>The band's recording exists at only one tempo.</summary>
    private bool HasBand => Band.loaded && run.actualGameSpeedPercentage == 100 && !run.Setup.IsMusicMuted;

    private bool IsBandHeard => HasBand && !cancelOtherTrack;

    /// <summary>Sets the notes of one pass in playing order, and loads their samples.</summary>
    public void SetNotes(NoteObject[] notes, BeatIndicatorObject[] pedals)
    {
        _notes = notes;
        _player.Instrument = run.Setup.Instrument.Kind;
        _player.Pedals = pedals;
        _player.Prepare(notes);
        foreach (var click in Samples.Clicks) click.Load();
    }

    /// <summary>Starts the piece, and stops the current one.</summary>
    /// <param name="owner">The view that runs the task. If it is destroyed, the piece stops.</param>
    /// <param name="annotationId">The piece, to find its recorded band.</param>
    /// <param name="isListening">Leave less time before the first note.</param>
    /// <param name="from">The time in the song to start at; null for the beginning.</param>
    public void Start(View owner, string annotationId, bool isListening, double? from = null)
    {
        if (_notes.Length == 0) return;
        if (_task is { IsDone: false })
        {
            _task.Stop();
            Band.FadeOut(stopAudio: true, quick: false);
        }
        _annotationId = annotationId;
        IsReady = false;
        if (from is not null) Clock.Time = from.Value;
        _task = owner.StartTask(Play(isListening, from));
    }

    /// <summary>Starts the same piece again.</summary>
    public void Restart(View owner, bool isListening) => Start(owner, _annotationId, isListening);

    /// <summary>Jumps to a time in the song, and counts in there.</summary>
    public void JumpTo(double songTime, bool countsAloud)
    {
        Silence();
        Clock.Runs = false;
        Clock.Time = songTime;
        IsHeld = _hasJumped = true;
        _countsAloud = countsAloud;
    }

    /// <summary>Call once a frame, whether or not a piece is playing.</summary>
    public void Step()
    {
        _player.Step();
        Band.Step();
    }

    /// <summary>Back to the initial state: silent, and without a piece.</summary>
    public void Reset()
    {
        _task?.Stop();
        _player.Stop();
        Band.Stop();
        pausePrehear = mutePrehearNotes = cancelPlayTrack = cancelOtherTrack = _hasJumped = false;
        cancelPlayNotes = IsHeld = IsReady = true;
        Clock.Runs = false;
        Clock.Time = 0;
        _notes = [];
    }

    public void Dispose()
    {
        _player.Dispose();
        _clicks.Dispose();
        Band.Dispose();
    }

    private IEnumerator Play(bool isListening, double? from)
    {
        cancelPlayNotes = false;
        IsHeld = true;
        yield return Band.Configure(run.Setup.HasBand ? _annotationId : "");
        IsReady = true;
        // An intro that starts during a pause would be lost.
        yield return Wait.Until(() => !pausePrehear);
        Begin(isListening, hasPlace: from is not null);
        yield return PlayNotes();
        cancelPlayNotes = IsHeld = true;
        Clock.Runs = false;
        OnFinished?.Invoke();
    }

    private void Begin(bool isListening, bool hasPlace)
    {
        IsHeld = false;
        Clock.Speed = run.actualGameSpeedPercentage / 100;
        // From the beginning, always leave time to get ready.
        if (hasPlace || (_hasJumped && Clock.Time > 0)) return;
        if (isListening && HasBand)
        {
            Band.PlayIntro();
            Clock.Time = -Band.IntroLength;
            return;
        }
        Clock.Time = -Clock.Speed * (run.Setup.IsInstantPause && !Band.loaded ? LeadInWaiting : isListening ? LeadInListening : LeadIn);
    }

    private IEnumerator PlayNotes()
    {
        for (var next = 0; !cancelPlayNotes;)
        {
            if (pausePrehear)
            {
                var isIntro = Band.IsPlayingIntro;
                Hold();
                yield return Wait.Until(() => !pausePrehear || cancelPlayNotes);
                if (isIntro && IsBandHeard && !_hasJumped && !cancelPlayNotes) Band.ContinueIntro(Clock.Time);
                continue;
            }
            if (_hasJumped)
            {
                _hasJumped = false;
                next = Array.FindIndex(_notes, note => TimeOf(note) >= Clock.Time - TooLate);
                if (next >= 0) yield return CountToStart(_notes[next].tempo);
                else next = _notes.Length;
                continue;
            }
            GoOn();
            next = SoundWhatIsDue(next);
            if (next == _notes.Length && Clock.Time > TimeOf(_notes[^1]) + LastRing && !_player.IsPlaying && !Band.IsEnding) break;
            yield return null;
        }
        Silence();
    }

    private void Hold()
    {
        if (!IsHeld) Silence();
        IsHeld = true;
        Clock.Runs = false;
    }

    private void GoOn()
    {
        IsHeld = false;
        Clock.Speed = run.actualGameSpeedPercentage / 100;
        Clock.Runs = true;
        Band.KeepInStep(Clock, IsBandHeard, repeats: run.Setup.IsRiff);
    }

    /// <summary>Starts all notes that are due before the next frame now, with a delay.</summary>
    private int SoundWhatIsDue(int next)
    {
        var now = Clock.Time;
        for (; next < _notes.Length && TimeOf(_notes[next]) < now + SongClock.UntilNextFrame * Clock.Speed; next++)
            if (TimeOf(_notes[next]) > now - TooLate)
                Sound(next, Math.Max(0, (TimeOf(_notes[next]) - now) / Clock.Speed));
        return next;
    }

    /// <summary>Gives the player time to get ready: two seconds of beats, of which the last two click, then the hi-hat.</summary>
    private IEnumerator CountToStart(float tempo)
    {
        var beat = 60 / tempo / Clock.Speed;
        var beats = _countsAloud ? (int)Math.Ceiling(CountIn / beat) : 0;
        var clicks = Math.Min(beats, 2);
        var left = beats * beat;
        for (; left >= SongClock.UntilNextFrame; left -= pausePrehear ? 0 : FrameTime.Delta)
        {
            if (left < Early) IsHeld = false;
            if (clicks > 0 && left - clicks * beat < SongClock.UntilNextFrame)
            {
                _clicks.PlayOneShot(Samples.Metronome.Clip, ClickVolume, Math.Max(0, left - clicks * beat));
                clicks--;
            }
            yield return null;
            if (_hasJumped || cancelPlayNotes) yield break;
        }
        // The song continues exactly on this beat, which may be between two frames.
        _clicks.PlayOneShot(Samples.ClosedHiHat.Clip, ClickVolume, Math.Max(0, left));
        Clock.Time -= left * Clock.Speed;
    }

    private void Sound(int index, double delay)
    {
        var note = _notes[index];
        var isOwn = note.trackIndex == PlayTrack;
        var isWanted = note.trackIndex == PieceTracks.Drums || (isOwn ? !cancelPlayTrack : !cancelOtherTrack && !run.Setup.IsByEar);
        // The band's recording contains every track but the melody.
        if (!isWanted || (IsBandHeard && note.trackIndex != PieceTracks.Melody)) return;
        if (!mutePrehearNotes && (isOwn || !run.Setup.IsMusicMuted))
            _player.Play(_notes, index, Speed * (float)Clock.Speed, delay);
        if (isOwn) OnOwnNote?.Invoke(note);
    }

    private void Silence()
    {
        _player.FadeOut(quick: false);
        Band.FadeOut(stopAudio: true, quick: false);
    }

    private double TimeOf(NoteObject note) => note.startPosition / Speed;
}
