namespace Quenta.Highway;

/// <summary>Finds the notes to play next.</summary>
public sealed class NoteFinder(HighwayState state)
{
    // Notes of a chord start together up to this precision.
    private const float PlacesAUnit = 10000;
    private const float SameStartWaiting = .01f;

    /// <summary>
    /// Fills the list with the notes nearest to the play line that start together. While the highway keeps moving, it takes group
    /// number <paramref name="offset"/> ahead of the line, played or not; while it waits, the first unplayed notes.
    /// </summary>
    public void FindClosest(List<NoteView> found, bool withinLine, int offset = 0)
    {
        found.Clear();
        var end = withinLine ? state.Line.Position + PlayLine.Width : float.PositiveInfinity;
        if (state.Setup.RunsOn) FindAhead(found, end, offset);
        else FindUnplayed(found, end);
    }

    private void FindAhead(List<NoteView> found, float end, int offset)
    {
        var group = -1;
        var last = 0;
        foreach (var note in state.Notes.InSight)
        {
            var place = (int)((note.startPosition - state.Line.Position) * PlacesAUnit);
            if (place < 1) continue;
            if (note.startPosition >= end) return;
            if (place > last) group++;
            last = place;
            if (group > offset) return;
            if (group == offset) found.Add(note);
        }
    }

    private void FindUnplayed(List<NoteView> found, float end)
    {
        foreach (var note in state.Notes.InSight)
        {
            if (note.startPosition >= end || (found.Count > 0 && note.startPosition >= found[0].startPosition + SameStartWaiting)) return;
            if (note.state == NoteView.NoteState.Normal) found.Add(note);
        }
    }
}
