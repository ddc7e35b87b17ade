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

    public abstract float Bottom { get; }

    public abstract float NoteHeight { get; }

    public abstract float YOfLine(int line);

    public abstract float YOfNote(Note note);

    /// <summary>The area of an instrument.</summary>
    public static InstrumentArea New(PlayerInstrument instrument, HighwayState state) => instrument switch
    {
        _ => new GuitarNeck(state),
    };

    /// <summary>Paints what these notes need beforehand, so that no frame is held up when they come into sight.</summary>
    public abstract void Prepare(IEnumerable<NoteObject> notes);
}
