using Quenta.Content;

namespace Quenta.Highway;

/// <summary>The strings of a neck, or the lines of a staff. Heights are measured from the lower edge.</summary>
public interface INoteLines
{
    /// <summary>The height of a note head.</summary>
    float NoteHeight { get; }

    float YOfLine(int line);

    float YOfNote(Note note);
}
