using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Moves from note to note, and waits at each until the player has played it.</summary>
internal sealed class WaitingCamera(NotesController notes)
{
    /// <summary>If the player is late by up to this many seconds of the piece, the line catches up. A later note sets a new beat.</summary>
    private const float InTime = .2f;

    private float? _goal;
    private bool _stands;

    // The note to wait for, how far before it the line stops, and how far the line is behind a steady tempo.
    private float? _note;
    private float _lead;
    private float _behind;

    /// <summary>The player has played the first note. Before that, waiting costs nothing.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>The player is late. On the piano, notes stop exactly where they are due, so allow for the detection delay.</summary>
    public bool IsWaiting => _stands && _behind > _lead;

    /// <summary>The player has played all notes.</summary>
    public bool IsAtEnd { get; private set; }

    private bool IsPiano => notes.Setup.Instrument.Kind == Instrument.Piano;

    /// <summary>Moves on by this many seconds of the piece. False while it waits.</summary>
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
        // A late note sets a new beat. It was detected with a delay, so the line is behind by that much.
        if (_behind > _lead + InTime * notes.gameSpeed) _behind = _lead;
        // A player who is in time is detected after the note has moved on by the delay, so for such a player the line never stops.
        _lead = HasMoved && !IsPiano ? 0 : notes.gameSpeed * notes.Setup.DetectionDelay;
        _note = next;
        // After the last note, keep moving.
        _goal = next is null ? camera + 2 * seconds * notes.gameSpeed : next.Value - notes.PlayLineXOffset() - PlayLine.Width / 2 - _lead;
    }
}
