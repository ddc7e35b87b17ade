using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>The instrument on which the notes run: where its strings or lines lie, and how all of it looks.</summary>
public abstract class InstrumentArea(HighwayState state) : World, INoteLines
{
    public HighwayState State { get; } = state;

    /// <summary>Upper edge of the neck or staff, from the middle of the screen.</summary>
    public abstract float Top { get; }

    /// <summary>
    /// Where a line on the instrument shows how far the piece has come, in shares of the screen from its lower edge. None when
    /// there is room for the whole piece in small.
    /// </summary>
    public virtual float? WayPlace => null;

    public abstract float NoteHeight { get; }

    public abstract float YOfLine(int line);

    public abstract float YOfNote(Note note);

    /// <summary>Whether an instrument on the screen can be played now.</summary>
    public virtual bool TakesTouches { set { } }

    /// <summary>The player has played a pitch on the screen.</summary>
    public Action<int>? Touched { get; init; }

    /// <summary>The area of an instrument.</summary>
    public static InstrumentArea New(PlayerInstrument instrument, HighwayState state, Action<int>? touched = null) => instrument switch
    {
        { IsStandardNotation: true } => new PianoSheet(state) { Touched = touched },
        { IsOnScreen: true } => new ScreenGuitar(state) { Touched = touched },
        _ => new GuitarNeck(state),
    };

    /// <summary>Paints what these notes need beforehand, so that no frame is held up when they come into sight.</summary>
    /// <param name="piece">All notes of the piece that a drill belongs to. The instrument shows the same part of itself in all of them.</param>
    public abstract void Prepare(IReadOnlyList<NoteObject> notes, IReadOnlyList<NoteObject> piece);

    /// <summary>The player plays something else than what is due: it shows for a moment beside it.</summary>
    public virtual void ShowPlayed(int pitch)
    {
    }
}
