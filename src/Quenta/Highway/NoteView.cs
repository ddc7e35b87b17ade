using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>The visible state of a note: how it was played, and since when that shows.</summary>
public sealed class NoteView(NoteObject noteObject) : IHighwayObject
{
    /// <summary>The distance behind the center of the line at which a note's timing becomes final.</summary>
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

    /// <summary>The note was missed, or played wrong or late, before it was hit.</summary>
    public bool hasMissed { get; private set; }

    /// <summary>The highway waits for this note, so it isn't darkened.</summary>
    public bool isBroughtToFront { get; set; }

    /// <summary>The frame time when the hit becomes visible. It is delayed for early hits, which may still become great.</summary>
    public double ShowsHitAt { get; private set; } = double.PositiveInfinity;

    public double MissedAt { get; private set; } = double.PositiveInfinity;

    /// <summary>The time when the highway itself played the note.</summary>
    public double FlashedAt { get; private set; } = double.PositiveInfinity;

    public bool HasFlashed => !double.IsPositiveInfinity(FlashedAt);

    public float startPosition => noteObject.startPosition;

    public float endPosition => noteObject.endPosition;

    /// <summary>Whether both notes start at the same time.</summary>
    public bool StartsWith(NoteView other) => Math.Abs(startPosition - other.startPosition) < SameStart;

    /// <summary>Whether the same hand plays both notes.</summary>
    public bool IsInHandOf(NoteView other) => noteObject.handNumber == other.noteObject.handNumber;

    /// <summary>Resets everything, as if the note had never been in sight.</summary>
    public void Reset()
    {
        state = NoteState.Normal;
        timing = NotePlayedTiming.None;
        hasMissed = isBroughtToFront = _isFinal = false;
        ShowsHitAt = MissedAt = FlashedAt = double.PositiveInfinity;
    }

    /// <summary>The note was hit. A later hit can improve an early one, unless the first one counts.</summary>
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

    /// <summary>True once, when the line has moved so far past the note that its timing becomes final.</summary>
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

    /// <summary>The highway plays the note at this frame time.</summary>
    public void Flash(double at) => FlashedAt = at;
}
