namespace Quenta.Highway;

/// <summary>Which frets of the neck on the screen are in sight for a piece. A position is the fret before the first of them.</summary>
internal static class HandPosition
{
    /// <summary>Room for the notes of a piece, in the middle of the frets in sight where it can be. Open strings need none.</summary>
    public static int For(ReadOnlySpan<NoteView> notes)
    {
        int lowest = int.MaxValue, highest = 0;
        foreach (var note in notes)
        {
            var fret = note.noteObject.fretNumber;
            if (fret <= 0) continue;
            // What comes later has to wait until the hand has moved.
            if (Math.Max(highest, fret) - Math.Min(lowest, fret) >= NeckArt.Columns) break;
            (lowest, highest) = (Math.Min(lowest, fret), Math.Max(highest, fret));
        }
        return For(lowest, highest);
    }

    public static int For(int lowest, int highest)
    {
        if (highest <= NeckArt.Columns) return 0;
        var width = highest - lowest + 1;
        return highest - NeckArt.Columns + Math.Max(0, NeckArt.Columns - width) / 2;
    }
}
