using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Practice counts the hits of one pass. At its end there were enough of them, or it starts over.</summary>
internal sealed class PracticeCharge(RunSetup setup, PassScore score, AdaptiveTempo tempo, PracticeRange range, int notesInPass) : Charge
{
    private const int ShortPass = 20;
    private const int MarkOfShortPass = 87;
    private const int MarkOfLongPass = 92;

    private int _hits;
    private float _scoreShare;

    /// <summary>The best that was reached in this run, for who leaves before the end; 100 only when all was hit.</summary>
    public int Best { get; private set; }

    public override void Hit(NoteObject note)
    {
        if (note.firstNoteInSequence) _hits = 0;
        Set(_hits + 1);
        _scoreShare = score.Share;
        // Who plays a stretch of the piece again and again comes no further than that.
        var reached = _scoreShare * Math.Min(Percentage, 100 * range.rangePercentage) * tempo.Percentage / setup.TargetTempo;
        if (reached > Best) Best = (int)reached;
        if (note.lastNoteInSequence) EndPass();
    }

    public override void Miss(NoteObject note)
    {
        if (note.firstNoteInSequence) Set(0);
        // The very last note spoils nothing that was good enough before.
        if (note.lastNoteInSequence) EndPass();
        else _scoreShare = score.Share;
    }

    public override void Empty() => Set(0);

    private void EndPass()
    {
        var isPassed = _scoreShare >= 1 && Percentage >= (notesInPass > ShortPass ? MarkOfLongPass : MarkOfShortPass);
        _hits = 0;
        Percentage = isPassed ? 100 : 0;
    }

    private void Set(int hits)
    {
        _hits = hits;
        Percentage = 100f * hits / notesInPass;
    }
}
