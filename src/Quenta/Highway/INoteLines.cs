using Quenta.Content;

namespace Quenta.Highway;

/// <summary>The strings of a neck, or the lines of a staff: how high above its lower edge a note lies.</summary>
public interface INoteLines
{
    /// <summary>Height of one note head.</summary>
    float NoteHeight { get; }

    float YOfLine(int line);

    float YOfNote(Note note);
}
