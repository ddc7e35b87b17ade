using Quenta.Content;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>The instrument that the notes move along: the positions of its strings or lines, and how everything looks.</summary>
public abstract class InstrumentArea(HighwayState state) : World, INoteLines
{
    public HighwayState State { get; } = state;

    /// <summary>The upper edge of the neck or staff, measured from the middle of the screen.</summary>
    public abstract float Top { get; }

    /// <summary>
    /// The height of the progress line on the instrument, as a share of the screen from the lower edge. Null if there is room for a
    /// miniature of the whole piece instead.
    /// </summary>
    public virtual float? WayPlace => null;

    public abstract float NoteHeight { get; }

    public abstract float YOfLine(int line);

    public abstract float YOfNote(Note note);

    /// <summary>Whether the on-screen instrument can be played now.</summary>
    public virtual bool TakesTouches { set { } }

    /// <summary>Called with the pitch that the player has played on the screen.</summary>
    public Action<int>? Touched { get; init; }

    /// <summary>Creates the area for an instrument.</summary>
    public static InstrumentArea New(PlayerInstrument instrument, HighwayState state, Action<int>? touched = null) => instrument switch
    {
        { IsStandardNotation: true } => new PianoSheet(state) { Touched = touched },
        { IsOnScreen: true } => new ScreenGuitar(state) { Touched = touched },
        _ => new GuitarNeck(state),
    };

    /// <summary>Paints the pictures of these notes in advance, so that no frame is delayed when they appear.</summary>
    /// <param name="piece">All notes of the piece that a drill belongs to. All of its drills show the same part of the instrument.</param>
    public abstract void Prepare(IReadOnlyList<NoteObject> notes, IReadOnlyList<NoteObject> piece);

    /// <summary>Shows for a moment what the player has played in place of the right note.</summary>
    /// <param name="pitch">The player's note.</param>
    /// <param name="seconds">How long its key stays down; by default until the next frame.</param>
    public virtual void ShowPlayed(int pitch, double seconds = 0)
    {
    }
}
