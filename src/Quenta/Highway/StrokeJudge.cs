using Quenta.Audio;

namespace Quenta.Highway;

/// <summary>
/// Decides that a note that is due was struck. What the detector calls a strike can also be a string that rings on, or an overtone
/// of another one.
/// </summary>
internal sealed class StrokeJudge(HighwayState state)
{
    /// <summary>A note that is due alone has to be nearly the strongest that was struck: its overtones are weaker.</summary>
    private const double StrengthAlone = .8;
    private const double StrengthInChord = .5;

    // Share of its harmonics that must have grown. Who is early or late has to be clearer.
    private const double GrowthInTime = .25;
    private const double GrowthOutOfTime = .6;
    private const double GrowthInStrum = .25;

    private const float SameStart = .001f;

    // By pitch: how often it had been struck when a note of it counted last.
    private readonly int[] _spent = new int[DetectionOutput.NoteCount];

    /// <param name="heard">The newest window.</param>
    /// <param name="note">The note that is due.</param>
    /// <param name="count">Notes of its chord.</param>
    /// <param name="playing">How many of them were struck before.</param>
    /// <param name="isInTime">The stroke would be a great one.</param>
    public bool IsStruck(in DetectionOutput heard, NoteView note, int count, int playing, bool isInTime)
    {
        var i = note.noteObject.pitchNumber - DetectionOutput.LowestPitch;
        if (i is < 0 or >= DetectionOutput.NoteCount) return false;
        if (heard.noteAttacks.Length == 0) return heard.noteStrikes[i];

        // Who struck a third of a strum struck all of it, though a weak string may hide behind the others.
        var isStrummed = count > 2 && 3 * playing >= count;
        if (isStrummed && heard.noteRingings[i] && heard.noteGrowths[i] >= GrowthInStrum) return true;

        if (note.state == NoteView.NoteState.Normal && heard.noteStrokes[i] == _spent[i]) return false;
        var isClear = heard.noteGrowths[i] >= (isInTime ? GrowthInTime : GrowthOutOfTime)
            && heard.noteAttacks[i] >= (count == 1 ? StrengthAlone : StrengthInChord);
        // Once half of a chord plays, the detector's word is enough for the others.
        if (!isClear && (count == 1 || 2 * playing < count || !heard.noteStrikes[i])) return false;
        return isStrummed || IsMeant(note);
    }

    /// <summary>A note has counted: the stroke can't count for another one.</summary>
    public void Spend(in DetectionOutput heard, NoteView note)
    {
        var i = note.noteObject.pitchNumber - DetectionOutput.LowestPitch;
        if (i >= 0 && i < heard.noteStrokes.Length) _spent[i] = heard.noteStrokes[i];
    }

    /// <summary>Where a pitch comes twice in a short time, the note that is due is.</summary>
    private bool IsMeant(NoteView note)
    {
        if (!state.Setup.RunsOn) return true;
        var center = state.Line.Center;
        var distance = Math.Abs(center - note.startPosition);
        foreach (var other in state.Notes.InSight)
        {
            if (other.startPosition >= state.Line.Position + PlayLine.Width) return true;
            if (other.noteObject.pitchNumber == note.noteObject.pitchNumber && Math.Abs(center - other.startPosition) < distance - SameStart) return false;
        }
        return true;
    }
}
