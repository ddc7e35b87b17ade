using System.Collections;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>
/// Plays the piece itself: the notes of all tracks in step with the song's clock, and the band where there is one. The
/// player listens to it, and is accompanied by it. One pass, then it ends.
/// </summary>
public sealed class Prehear(RunState run) : IDisposable
{
    private const float OwnGain = 1.3f;

    // Real seconds before the first note, at any tempo.
    private const double LeadIn = 5;
    private const double LeadInListening = 2;
    private const double LeadInWaiting = 1;

    /// <summary>A note that should have sounded longer ago is left out.</summary>
    private const double TooLate = .05;

    private const double CountIn = 2;
    private const float ClickVolume = .4f;
    private const double LastRing = .4;

    private readonly NotePlayer _player = new(OwnGain);
    private readonly AudioSource _clicks = new();
    private NoteObject[] _notes = [];
    private FrameTask? _task;
    private string _annotationId = "";
    private bool _hasJumped;
    private bool _countsAloud;

    /// <summary>Holds everything, as while the game is paused.</summary>
    public bool pausePrehear;

    /// <summary>No note sounds, but all else goes on.</summary>
    public bool mutePrehearNotes;

    /// <summary>Ends the piece. True as well when none is played.</summary>
    public bool cancelPlayNotes = true;

    /// <summary>Leaves out the track that the player plays.</summary>
    public bool cancelPlayTrack;

    /// <summary>Leaves out the other tracks.</summary>
    public bool cancelOtherTrack;

    public SongClock Clock { get; } = new();

    public AnnotationBackgroundMusicPlayer Band { get; } = new();

    /// <summary>Track that the player plays.</summary>
    public int PlayTrack { get => _player.PlayTrack; set => _player.PlayTrack = value; }

    /// <summary>Highway units a second at the sheet's tempo.</summary>
    public float Speed { get; set; } = 1;

    public Action? OnFinished { get; set; }

    /// <summary>A note of the player's own track begins to sound.</summary>
    public Action<NoteObject>? OnOwnNote { get; set; }

    /// <summary>The band has been read, if there is one: nothing keeps the piece from beginning.</summary>
    public bool IsReady { get; private set; } = true;

    /// <summary>Nothing moves: before the start, in a pause, while counting in.</summary>
    internal bool IsHeld { get; private set; } = true;

    private bool HasFullTempo => run.actualGameSpeedPercentage == 100;

    /// <summary>Takes over the notes of one pass, in the order of play, and has their sounds read.</summary>
    public void SetNotes(NoteObject[] notes, BeatIndicatorObject[] pedals)
    {
        _notes = notes;
        _player.Instrument = run.Setup.Instrument.Kind;
        _player.Pedals = pedals;
        _player.Prepare(notes);
        foreach (var click in Samples.Clicks) click.Load();
    }

    /// <summary>Starts the piece, in place of one that still plays.</summary>
    /// <param name="owner">Who plays it: when he goes, it ends.</param>
    /// <param name="annotationId">Names the band.</param>
    /// <param name="isListening">Leaves less time before the first note.</param>
    /// <param name="from">Time of the song at which it starts, when that is settled.</param>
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

    /// <summary>The same piece again.</summary>
    public void Restart(View owner, bool isListening) => Start(owner, _annotationId, isListening);

    /// <summary>Goes to another time of the song, and counts in there.</summary>
    public void JumpTo(double songTime, bool countsAloud)
    {
        Silence();
        Clock.Runs = false;
        Clock.Time = songTime;
        IsHeld = _hasJumped = true;
        _countsAloud = countsAloud;
    }

    /// <summary>Once a frame, whether or not a piece is played.</summary>
    public void Step()
    {
        _player.Step();
        Band.Step();
    }

    /// <summary>As it was before the first run: silent, and without a piece.</summary>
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
        // An intro that began too early would be lost.
        while (pausePrehear) yield return null;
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
        // A start from the beginning always leaves time to get ready.
        if (hasPlace || (_hasJumped && Clock.Time > 0)) return;
        if (Band.loaded && isListening)
        {
            Band.PlayIntro();
            Clock.Time = -Band.IntroLength * Clock.Speed;
            return;
        }
        Clock.Time = -Clock.Speed * (run.Setup.IsInstantPause && !Band.loaded ? LeadInWaiting : isListening ? LeadInListening : LeadIn);
    }

    private IEnumerator PlayNotes()
    {
        for (var next = 0; !cancelPlayNotes;)
        {
            if (pausePrehear) Hold();
            else if (_hasJumped)
            {
                _hasJumped = false;
                next = Array.FindIndex(_notes, note => TimeOf(note) >= Clock.Time - TooLate);
                if (next >= 0) yield return CountToStart(_notes[next].tempo);
                else next = _notes.Length;
                continue;
            }
            else
            {
                GoOn();
                next = SoundWhatIsDue(next);
                if (next == _notes.Length && Clock.Time > TimeOf(_notes[^1]) + LastRing && !_player.IsPlaying) yield break;
            }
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
        Band.KeepInStep(Clock, isHeard: HasFullTempo && !cancelOtherTrack && !run.Setup.IsMusicMuted);
    }

    /// <summary>What is due before the next frame is given to the loudspeakers now, with the rest of its time as a delay.</summary>
    private int SoundWhatIsDue(int next)
    {
        var now = Clock.Time;
        for (; next < _notes.Length && TimeOf(_notes[next]) < now + SongClock.UntilNextFrame * Clock.Speed; next++)
            if (TimeOf(_notes[next]) > now - TooLate)
                Sound(next, Math.Max(0, (TimeOf(_notes[next]) - now) / Clock.Speed));
        return next;
    }

    /// <summary>The player finds his place again: two seconds of beats, the last two aloud, then the hi-hat.</summary>
    private IEnumerator CountToStart(float tempo)
    {
        var beat = 60 / tempo / Clock.Speed;
        var beats = _countsAloud ? (int)Math.Ceiling(CountIn / beat) : 0;
        var clicks = Math.Min(beats, 2);
        var left = beats * beat;
        for (; left >= SongClock.UntilNextFrame; left -= pausePrehear ? 0 : FrameTime.Delta)
        {
            if (clicks > 0 && left - clicks * beat < SongClock.UntilNextFrame)
            {
                _clicks.PlayOneShot(Samples.Metronome.Clip, ClickVolume, Math.Max(0, left - clicks * beat));
                clicks--;
            }
            yield return null;
            if (_hasJumped || cancelPlayNotes) yield break;
        }
        // The song goes on with this very beat, between two frames.
        _clicks.PlayOneShot(Samples.ClosedHiHat.Clip, ClickVolume, Math.Max(0, left));
        Clock.Time -= left * Clock.Speed;
    }

    private void Sound(int index, double delay)
    {
        var note = _notes[index];
        var isOwn = note.trackIndex == PlayTrack;
        var isWanted = note.trackIndex == PieceTracks.Drums || (isOwn ? !cancelPlayTrack : !cancelOtherTrack && !run.Setup.IsByEar);
        // The band plays the other tracks itself.
        var isMissing = !HasFullTempo || !Band.loaded || note.trackIndex == 0 || cancelOtherTrack;
        if (!isWanted || !isMissing) return;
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
