namespace Quenta.Highway;

/// <summary>The visible frets of the on-screen neck. A position is the fret before the first visible one.</summary>
internal static class HandPosition
{
    /// <summary>The position that centers these notes, if possible.</summary>
    public static int For(IEnumerable<NoteObject> notes)
    {
        var (lowest, highest) = ReachOf(notes.Select(static note => new NoteView(note)).ToArray());
        if (highest <= NeckArt.Columns) return 0;
        var spare = NeckArt.Columns - (highest - lowest + 1);
        return highest - NeckArt.Columns + spare / 2;
    }

    /// <summary>The nearest position from which these notes can be played.</summary>
    public static int Next(int hand, ReadOnlySpan<NoteView> notes)
    {
        var (lowest, highest) = ReachOf(notes);
        return highest == 0 ? hand : Math.Clamp(hand, Math.Max(0, highest - NeckArt.Columns), lowest - 1);
    }

    /// <summary>The frets of the first notes, as many as fit on the screen. Open strings need no room.</summary>
    private static (int Lowest, int Highest) ReachOf(ReadOnlySpan<NoteView> notes)
    {
        int lowest = int.MaxValue, highest = 0;
        foreach (var note in notes)
        {
            var fret = note.noteObject.fretNumber;
            if (fret <= 0) continue;
            if (Math.Max(highest, fret) - Math.Min(lowest, fret) >= NeckArt.Columns) break;
            (lowest, highest) = (Math.Min(lowest, fret), Math.Max(highest, fret));
        }
        return (lowest, highest);
    }
}
