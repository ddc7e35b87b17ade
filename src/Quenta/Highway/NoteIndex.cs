namespace Quenta.Highway;

/// <summary>The position of a note in its sheet. Notes of one chord are equal, and so is a note in all passes.</summary>
/// <param name="id">Unique in a layout: the note's id, "_", the pass, "-" and the track.</param>
/// <param name="seq">The pass of the repeated sheet, from 0.</param>
public readonly record struct NoteIndex(string id, int rehearsal, int measure, int playEvent, int seq)
{
    public bool Equals(NoteIndex other) =>
        rehearsal == other.rehearsal && measure == other.measure && playEvent == other.playEvent;

    public override int GetHashCode() => HashCode.Combine(rehearsal, measure, playEvent);
}
