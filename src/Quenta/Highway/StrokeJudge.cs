using Quenta.Audio;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>
/// Decides that a note that is due was struck. What the detector calls a strike can also be a string that rings on, or an overtone
/// of another one.
/// </summary>
internal sealed class StrokeJudge(HighwayState state)
{
    // How clearly a note was struck: the share of its harmonics that have grown, less so much for each halving of its strength beside
    // the strongest note that was struck. Overtones are weaker, but so are strings of a chord.
    private const double WeightAlone = .6;
    private const double WeightInChord = .17;
    private const double Weakest = 1 / 8.0;

    // Who is early or late has to be clearer.
    private const double AloneInTime = .25;
    private const double AloneOutOfTime = .6;
    private const double ChordInTime = .15;
    private const double ChordOutOfTime = .35;

    // A key is always struck alike, so that more can be asked of it.
    private const double KeyInTime = .5;
    private const double KeyOutOfTime = .6;

    /// <summary>Share of its harmonics that must have grown when most of a strum is heard already.</summary>
    private const double GrowthInStrum = .1;

    /// <summary>Seconds in which the stroke of a string may still be told after the string has counted with its chord.</summary>
    private const double Strum = .1;

    private const float SameStart = .001f;

    // By pitch: how often it had been struck when a note of it counted last.
    private readonly int[] _spent = new int[DetectionOutput.NoteCount];

    // By pitch: until when its strokes belong to the chord that has counted.
    private readonly double[] _spentUntil = new double[DetectionOutput.NoteCount];

    /// <summary>A window begins: what is left of the last chord can't count for the next one.</summary>
    public void Hear(in DetectionOutput heard)
    {
        for (var i = 0; i < heard.noteStrokes.Length; i++)
            if (FrameTime.Now < _spentUntil[i]) _spent[i] = heard.noteStrokes[i];
    }

    /// <param name="heard">The newest window.</param>
    /// <param name="note">The note that is due.</param>
    /// <param name="chord">All that is due with it.</param>
    /// <param name="playing">How many of them were struck before.</param>
    /// <param name="isInTime">The stroke would be a great one.</param>
    public bool IsStruck(in DetectionOutput heard, NoteView note, List<NoteView> chord, int playing, bool isInTime)
    {
        var count = chord.Count;
        var i = note.noteObject.pitchNumber - DetectionOutput.LowestPitch;
        if (i is < 0 or >= DetectionOutput.NoteCount) return false;
        if (heard.noteAttacks.Length == 0) return heard.noteStrikes[i];

        // A voice or another chord may strike one of the notes, but hardly lets half of them ring.
        if (playing == 0 && state.Setup.RunsOn && !HalfRings(heard, chord)) return false;

        // The last strings of a strum may ring on through it, without a stroke of their own.
        if (count > 2 && 3 * playing >= 2 * count && heard.noteRingings[i]) return true;
        if (note.state == NoteView.NoteState.Normal && heard.noteStrokes[i] == _spent[i]) return false;

        // Who struck a third of a strum struck all of it, though a weak string may hide behind the others.
        var isStrummed = count > 2 && 3 * playing >= count;
        if (isStrummed && heard.noteRingings[i] && heard.noteGrowths[i] >= GrowthInStrum) return true;

        var isClear = heard.noteAttacks[i] > 0 && Clarity(heard, i, count == 1) >= LeastClarity(count == 1, isInTime);
        // Once half of a chord plays, the detector's word is enough for the others.
        if (!isClear && (count == 1 || 2 * playing < count || !heard.noteStrikes[i])) return false;
        return isStrummed || IsMeant(note);
    }

    /// <summary>A note has counted: the stroke can't count for another one.</summary>
    public void Spend(in DetectionOutput heard, NoteView note, bool isInChord)
    {
        var i = note.noteObject.pitchNumber - DetectionOutput.LowestPitch;
        if (i < 0 || i >= heard.noteStrokes.Length) return;
        _spent[i] = heard.noteStrokes[i];
        if (isInChord) _spentUntil[i] = FrameTime.Now + Strum;
    }

    private static bool HalfRings(in DetectionOutput heard, List<NoteView> chord)
    {
        var ringing = 0;
        foreach (var note in chord)
            if (note.noteObject.pitchNumber - DetectionOutput.LowestPitch is >= 0 and < DetectionOutput.NoteCount and var i && heard.noteRingings[i]) ringing++;
        return 2 * ringing >= chord.Count;
    }

    private static double Clarity(in DetectionOutput heard, int i, bool isAlone) =>
        heard.noteGrowths[i] + (isAlone ? WeightAlone : WeightInChord) * Math.Log2(Math.Clamp(heard.noteAttacks[i], Weakest, 1));

    private double LeastClarity(bool isAlone, bool isInTime)
    {
        if (state.Setup.Instrument.Kind == Instrument.Piano) return isInTime ? KeyInTime : KeyOutOfTime;
        if (isAlone) return isInTime ? AloneInTime : AloneOutOfTime;
        return isInTime ? ChordInTime : ChordOutOfTime;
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
