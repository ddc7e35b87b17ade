using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

// The position of the music, the next notes, and what helps the player to follow.
public sealed partial class NotesController
{
    private const double HelpAfter = 6;

    /// <summary>How long a wrong key stays down, because some are reported only once. On the screen, the finger holds it.</summary>
    private const double WrongKeyTime = .7;

    private readonly List<NoteView> _found = [];
    private float _lastPosition;
    private float _ball;
    private float _helpAlpha = -1;

    /// <summary>The left edge of the play line on the highway.</summary>
    public float PlayLinePosition() => State.Line.Position;

    /// <summary>The left edge of the play line, relative to the camera.</summary>
    public float PlayLineXOffset() => State.Line.Offset;

    /// <summary>The notes nearest to the play line that start together. The list is reused by the next call.</summary>
    public IReadOnlyList<NoteView> GetClosestPlayEventToPlayLine(bool mustBeWithinPlayLineRange)
    {
        _finder.FindClosest(_found, mustBeWithinPlayLineRange);
        return _found;
    }

    /// <summary>Null if everything in sight was played.</summary>
    public float? GetNextUnplayedNoteXPosition(bool mustBeWithinPlayLineRange)
    {
        foreach (var note in GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange))
            if (note.state == NoteView.NoteState.Normal)
                return note.startPosition;
        return null;
    }

    public float GetFirstActiveNoteXPos() => noteObjects.Length == 0 ? 0 : noteObjects[0].startPosition;

    /// <summary>The first note of any track.</summary>
    public float GetFirstAudioNoteXPos() => Math.Min(_firstAudioNotePosition, GetFirstActiveNoteXPos());

    /// <summary>The time on the clock with which the highway plays the piece, in seconds of the sheet.</summary>
    public float GetPrehearSongTime() => (float)Prehear.Clock.Time;

    /// <summary>The current pass, and the share of it that is over. The last pass stays at its end.</summary>
    public (int Pass, float Share) GetPlace()
    {
        // In an exercise, the notes don't move while the player listens.
        var time = RunState.isShowingPrehear ? GetPrehearSongTime() : State.Line.VisibleCenter / gameSpeed;
        var passes = Math.Max(0, time / Math.Max(.001f, oneIterLength));
        var pass = Math.Min((int)passes, Math.Max(0, _info.repeatedSequences - 1));
        return (pass, Math.Min(1, passes - pass));
    }

    public bool IsPastFirstIter() => GetPrehearSongTime() > oneIterLength;

    /// <summary>The beat at or before a position. Both are shares of a pass.</summary>
    public float GetClosestBeatPercentagePosition(float percentage) =>
        oneIterLength <= 0 ? percentage : Range.getClosestBeatTime(oneIterLength * percentage) / oneIterLength;

    /// <summary>Jumps to a position and sets the practiced range, as shares of a pass. A negative position leaves time to get ready.</summary>
    public void SetNewSongPosition(float position, float from, float to, bool countsAloud)
    {
        Range.Choose(from, to);
        ClearNotes();
        var time = Range.TimeOf(position);
        _judge.Start = time * gameSpeed;
        Prehear.JumpTo(time, countsAloud);
    }

    /// <summary>The player starts here, so earlier notes don't count as missed.</summary>
    public void JoinIn() => _judge.Start = State.Line.VisibleCenter;

    /// <summary>Plays the piece from the start, for the player to listen.</summary>
    public void PlayNotePrehear(string annotationId) => Prehear.Start(this, annotationId, isListening: true);

    /// <summary>Accompanies the player with the other tracks, starting at this time of the song.</summary>
    public void Accompany(double songTime)
    {
        Prehear.cancelPlayTrack = true;
        Prehear.Start(this, _melodyId, isListening: false, songTime);
    }

    public void RestartPlayNotePrehear(bool listenActive) => Prehear.Restart(this, listenActive);

    /// <summary>On a guitar, a wrong note also triggers the help that otherwise appears after a pause.</summary>
    private void HearWrongNote(int pitch)
    {
        Area.ShowPlayed(pitch, Setup.Instrument.IsOnScreen ? 0 : WrongKeyTime);
        if (Setup.Instrument.Kind != Instrument.Guitar || GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange: false) is not [var due, ..]) return;
        RunState.lastNotePlayTime = VadGameTime.TimeWithoutPause() - HelpAfter;
        Help.SetPlayingNote(pitch, due.noteObject);
    }

    /// <summary>Fades the ball in while the line moves. Notes played by heart fade out.</summary>
    private void StepAids()
    {
        var isMoving = Math.Abs(State.Line.Position - _lastPosition) > .00001f;
        _lastPosition = State.Line.Position;

        var showsBall = (Delegate?.ForceActivePlayline() ?? false) || (isMoving && _judgesNotes);
        _ball = Math.Clamp(_ball + (showsBall ? 1 : -2) * FrameTime.Delta, 0, .9f);
        State.BallAlpha = Setup.HasBall && !Setup.IsInstantPause && !Setup.IsByEar ? _ball : 0;

        // The text starts to appear after the line has stopped for a second, and is fully visible after two.
        var needsHelp = !isMoving && _judgesNotes && (Delegate?.ShouldShowStringFretHelp() ?? false);
        _helpAlpha = needsHelp ? Math.Min(1, _helpAlpha + FrameTime.Delta) : -1;
        Help.Say(needsHelp ? GetClosestPlayEventToPlayLine(mustBeWithinPlayLineRange: true) : [], _helpAlpha);

        var isByHeart = Setup.IsByHeart && isMoving && (!Setup.IsRiff || Prehear.cancelPlayTrack);
        var alpha = State.NoteAlpha + (State.HidesNotes || isByHeart ? -2 : 1) * FrameTime.Delta;
        State.NoteAlpha = alpha < .01f ? 0 : Math.Min(1, alpha);
    }
}
