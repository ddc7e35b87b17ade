using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>Moves from note to note, and waits at each until it is played.</summary>
internal sealed class WaitingCamera(NotesController notes)
{
    /// <summary>The line catches up with a player who is late by no more than this many seconds of the piece. A later one sets a new beat.</summary>
    private const float InTime = .2f;

    private float? _goal;
    private bool _stands;

    // The note to wait for, how far before it the line stops, and how far the line is behind an even tempo.
    private float? _note;
    private float _lead;
    private float _behind;

    /// <summary>The first note was played; before that nothing is lost by waiting.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>The player is late. On the piano a note stops already where it is to be struck, and what was struck in time is heard a little later.</summary>
    public bool IsWaiting => _stands && _behind > _lead;

    /// <summary>All notes were played.</summary>
    public bool IsAtEnd { get; private set; }

    private bool IsPiano => notes.Setup.Instrument.Kind == Instrument.Piano;

    /// <summary>Moves on by so many seconds of the piece; true unless it waits.</summary>
    public bool Step(float seconds)
    {
        var camera = notes.State.Line.Camera;
        if (_goal is null || camera >= _goal) ChooseGoal(camera, seconds);
        _stands = camera >= _goal;
        var way = seconds * notes.gameSpeed;
        var next = Math.Min(camera + way + Math.Min(_behind, way), _goal!.Value);
        _behind += camera + way - next;
        notes.MovedToOffset(next);
        return !_stands;
    }

    private void ChooseGoal(float camera, float seconds)
    {
        var next = notes.GetNextUnplayedNoteXPosition(mustBeWithinPlayLineRange: false);
        IsAtEnd = next is null;
        if (_goal is not null && next <= _note) return;
        HasMoved = _goal is not null;
        // A note that was struck while the line stood still is heard later by the delay: the player is ahead by as much.
        if (_behind > _lead + InTime * notes.gameSpeed) _behind = _lead;
        // Who plays in time is heard when the note has moved on by the delay, and so never sees it stop.
        _lead = HasMoved && !IsPiano ? 0 : notes.gameSpeed * notes.Setup.DetectionDelay;
        _note = next;
        // Behind the last note it runs on.
        _goal = next is null ? camera + 2 * seconds * notes.gameSpeed : next.Value - notes.PlayLineXOffset() - PlayLine.Width / 2 - _lead;
    }
}
