namespace Quenta.Highway;

/// <summary>Which frets of the neck on the screen are in sight. A position is the fret before the first of them.</summary>
internal static class HandPosition
{
    /// <summary>With these notes in the middle, where that can be.</summary>
    public static int For(IEnumerable<NoteObject> notes)
    {
        var (lowest, highest) = ReachOf(notes.Select(static note => new NoteView(note)).ToArray());
        if (highest <= NeckArt.Columns) return 0;
        var spare = NeckArt.Columns - (highest - lowest + 1);
        return highest - NeckArt.Columns + spare / 2;
    }

    /// <summary>The nearest one from which these notes can be played.</summary>
    public static int Next(int hand, ReadOnlySpan<NoteView> notes)
    {
        var (lowest, highest) = ReachOf(notes);
        return highest == 0 ? hand : Math.Clamp(hand, Math.Max(0, highest - NeckArt.Columns), lowest - 1);
    }

    /// <summary>The frets of the first notes, as many as can be in sight at once. Open strings need no room.</summary>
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
