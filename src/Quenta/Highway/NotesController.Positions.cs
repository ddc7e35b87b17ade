using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

// Where the music is, what is due next, and what helps the player to follow.
public sealed partial class NotesController
{
    private const double HelpAfter = 6;

    private readonly List<NoteView> _found = [];
    private float _lastPosition;
    private float _ball;
    private float _helpAlpha = -1;

    /// <summary>Left edge of the play line on the highway.</summary>
    public float PlayLinePosition() => State.Line.Position;

    /// <summary>Left edge of the play line, from the camera.</summary>
    public float PlayLineXOffset() => State.Line.Offset;

    /// <summary>The notes that start together nearest to the play line; good until the next question.</summary>
    public IReadOnlyList<NoteView> GetClosestPlayEventToPlayLine(bool mustBeWithinPlayLineRange, int offset = 0)
    {
        _finder.FindClosest(_found, mustBeWithinPlayLineRange, offset);
        return _found;
    }

    /// <summary>Null when all that is in sight was played.</summary>
    public float? GetNextUnplayedNoteXPosition(bool mustBeWithinPlayLineRange)
    {
        foreach (var note in GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange))
            if (note.state == NoteView.NoteState.Normal)
                return note.startPosition;
        return null;
    }

    public float GetFirstActiveNoteXPos() => noteObjects.Length == 0 ? 0 : noteObjects[0].startPosition;

    /// <summary>First note of any track.</summary>
    public float GetFirstAudioNoteXPos() => Math.Min(_firstAudioNotePosition, GetFirstActiveNoteXPos());

    /// <summary>Seconds of the sheet, on the clock by which the highway plays the piece.</summary>
    public float GetPrehearSongTime() => (float)Prehear.Clock.Time;

    /// <summary>The pass that is heard or played now, and the share of it that is over. The last one stays at its end.</summary>
    public (int Pass, float Share) GetPlace()
    {
        // The notes of an exercise stand still while they are heard.
        var time = RunState.isShowingPrehear ? GetPrehearSongTime() : State.Line.VisibleCenter / gameSpeed;
        var passes = Math.Max(0, time / Math.Max(.001f, oneIterLength));
        var pass = Math.Min((int)passes, Math.Max(0, _info.repeatedSequences - 1));
        return (pass, Math.Min(1, passes - pass));
    }

    public bool IsPastFirstIter() => GetPrehearSongTime() > oneIterLength;

    /// <summary>The beat at or before a share of a pass, as a share as well.</summary>
    public float GetClosestBeatPercentagePosition(float percentage) =>
        oneIterLength <= 0 ? percentage : Range.getClosestBeatTime(oneIterLength * percentage) / oneIterLength;

    /// <summary>Jumps to a place and chooses what is practised, all in shares of a pass. A place before 0 gives a lead-in.</summary>
    public void SetNewSongPosition(float position, float from, float to, bool countsAloud)
    {
        Range.Choose(from, to);
        ClearNotes();
        var time = Range.TimeOf(position);
        _judge.Start = time * gameSpeed;
        Prehear.JumpTo(time, countsAloud);
    }

    /// <summary>The player begins here: what the line has passed isn't missed.</summary>
    public void JoinIn() => _judge.Start = State.Line.VisibleCenter;

    /// <summary>Plays the piece from its start, for an ear that listens.</summary>
    public void PlayNotePrehear(string annotationId) => Prehear.Start(this, annotationId, isListening: true);

    /// <summary>Accompanies the player with the other tracks, from a time of the song on.</summary>
    public void Accompany(double songTime)
    {
        Prehear.cancelPlayTrack = true;
        Prehear.Start(this, _melodyId, isListening: false, songTime);
    }

    public void RestartPlayNotePrehear(bool listenActive) => Prehear.Restart(this, listenActive);

    /// <summary>On a guitar, a wrong note also brings the help that comes when nothing was played for a while.</summary>
    private void HearWrongNote(int pitch)
    {
        Area.ShowPlayed(pitch);
        if (Setup.Instrument.Kind != Instrument.Guitar) return;
        RunState.lastNotePlayTime = FrameTime.Now - HelpAfter;
        Help.SetPlayingNote(pitch);
    }

    /// <summary>The ball fades with the motion of the line, and notes that are played by heart with it.</summary>
    private void StepAids()
    {
        var isMoving = Math.Abs(State.Line.Position - _lastPosition) > .00001f;
        _lastPosition = State.Line.Position;

        var showsBall = (Delegate?.ForceActivePlayline() ?? false) || (isMoving && _judgesNotes);
        _ball = Math.Clamp(_ball + (showsBall ? 1 : -2) * FrameTime.Delta, 0, .9f);
        State.BallAlpha = Setup.HasBall && !Setup.IsInstantPause && !Setup.IsByEar ? _ball : 0;

        // After a second of standing still the words come, and after two they are clear.
        var needsHelp = !isMoving && _judgesNotes && (Delegate?.ShouldShowStringFretHelp() ?? false);
        _helpAlpha = needsHelp ? Math.Min(1, _helpAlpha + FrameTime.Delta) : -1;
        Help.Say(needsHelp && GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange: true) is [var due, ..] ? due.noteObject : null, _helpAlpha);

        var isByHeart = Setup.IsByHeart && isMoving && (!Setup.IsRiff || Prehear.cancelPlayTrack);
        var alpha = State.NoteAlpha + (State.HidesNotes || isByHeart ? -2 : 1) * FrameTime.Delta;
        State.NoteAlpha = alpha < .01f ? 0 : Math.Min(1, alpha);
    }
}
