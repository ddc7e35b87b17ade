using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>A note as the player sees it: how it was played so far, and since when that shows.</summary>
public sealed class NoteView(NoteObject noteObject) : IHighwayObject
{
    /// <summary>So far behind the line's centre a note's timing is final.</summary>
    private const float FinalAfter = .6f;

    private const float SameStart = .001f;

    private bool _isFinal;

    public enum NoteState
    {
        /// <summary>Not played yet.</summary>
        Normal,
        Playing,
        Miss,
    }

    public NoteObject noteObject { get; } = noteObject;

    public NoteState state { get; private set; }

    public NotePlayedTiming timing { get; private set; }

    /// <summary>Missed, or played wrong or late, before it was hit.</summary>
    public bool hasMissed { get; private set; }

    /// <summary>Lies above the darkness, as the note that the player is waited for.</summary>
    public bool isBroughtToFront { get; set; }

    /// <summary>Frame time from which on the hit shows: an early one may still become great.</summary>
    public double ShowsHitAt { get; private set; } = double.PositiveInfinity;

    public double MissedAt { get; private set; } = double.PositiveInfinity;

    /// <summary>When the highway itself sounded the note.</summary>
    public double FlashedAt { get; private set; } = double.PositiveInfinity;

    public bool HasFlashed => !double.IsPositiveInfinity(FlashedAt);

    public float startPosition => noteObject.startPosition;

    public float endPosition => noteObject.endPosition;

    /// <summary>Whether both are to be struck at once.</summary>
    public bool StartsWith(NoteView other) => Math.Abs(startPosition - other.startPosition) < SameStart;

    /// <summary>Whether one hand plays both.</summary>
    public bool IsInHandOf(NoteView other) => noteObject.handNumber == other.noteObject.handNumber;

    /// <summary>As if it had never been in sight.</summary>
    public void Reset()
    {
        state = NoteState.Normal;
        timing = NotePlayedTiming.None;
        hasMissed = isBroughtToFront = _isFinal = false;
        ShowsHitAt = MissedAt = FlashedAt = double.PositiveInfinity;
    }

    /// <summary>The note was hit. A later hit may better an early one, unless the first one counts.</summary>
    public void StartedPlaying(NotePlayedTiming newTiming, double showsAt, bool wasLate, bool isFirstNote, bool firstCounts = false)
    {
        hasMissed = (wasLate || hasMissed) && !isFirstNote;
        isBroughtToFront = false;
        var isSettled = firstCounts && timing != NotePlayedTiming.None;
        if (isSettled || _isFinal || timing == NotePlayedTiming.Great || state == NoteState.Miss) return;
        ShowsHitAt = Math.Min(ShowsHitAt, showsAt);
        timing = newTiming;
        state = NoteState.Playing;
    }

    /// <summary>True once, when the line's centre has left the note so far behind that its timing is final.</summary>
    public bool BecomesFinal(float lineCenter)
    {
        if (_isFinal || state != NoteState.Playing || lineCenter - startPosition <= FinalAfter) return false;
        return _isFinal = true;
    }

    public void DidMiss(bool animate)
    {
        hasMissed = true;
        state = NoteState.Miss;
        MissedAt = animate ? FrameTime.Now : double.NegativeInfinity;
    }

    public void DidPlayWrongNote(bool isFirstNote) => hasMissed = !isFirstNote;

    /// <summary>The highway sounds the note at a frame time.</summary>
    public void Flash(double at) => FlashedAt = at;
}
