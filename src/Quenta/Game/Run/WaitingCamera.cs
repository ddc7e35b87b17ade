using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>Moves from note to note, and waits at each until it is played.</summary>
internal sealed class WaitingCamera(NotesController notes)
{
    private float? _goal;
    private double _stoodStill;

    /// <summary>The first note was played; before that nothing is lost by waiting.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>The player is late. On the piano a note stops already where it is to be struck, and what was struck in time is heard a little later.</summary>
    public bool IsWaiting => _stoodStill > (IsPiano ? notes.Setup.DetectionDelay : 0);

    /// <summary>All notes were played.</summary>
    public bool IsAtEnd { get; private set; }

    private bool IsPiano => notes.Setup.Instrument.Kind == Instrument.Piano;

    /// <summary>Moves on by so many seconds of the piece; true unless it waits.</summary>
    public bool Step(float seconds)
    {
        var camera = notes.State.Line.Camera;
        if (_goal is null || camera >= _goal) ChooseGoal(camera, seconds);
        var moves = camera < _goal;
        _stoodStill = moves ? 0 : _stoodStill + FrameTime.Delta;
        notes.MovedToOffset(Math.Min(camera + seconds * notes.gameSpeed, _goal!.Value));
        return moves;
    }

    private void ChooseGoal(float camera, float seconds)
    {
        var next = notes.GetNextUnplayedNoteXPosition(mustBeWithinPlayLineRange: false);
        IsAtEnd = next is null;
        // Behind the last note it runs on.
        var goal = next is null ? camera + 2 * seconds * notes.gameSpeed : next.Value - notes.PlayLineXOffset() - PlayLine.Width / 2;
        // Who plays in time is heard when the note has moved on by the delay, and so never sees it stop.
        if (!HasMoved || IsPiano) goal -= notes.gameSpeed * notes.Setup.DetectionDelay;
        if (_goal is not null && goal <= _goal) return;
        HasMoved |= _goal is not null;
        _goal = goal;
    }
}
