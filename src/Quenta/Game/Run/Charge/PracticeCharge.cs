using Quenta.Highway;

namespace Quenta.Game;

/// <summary>
/// Practice counts the hits of one pass. At its end there were enough of them, or it starts over. A stretch of the piece has fewer
/// notes than that: there the hits add up, however often it is played.
/// </summary>
internal sealed class PracticeCharge(RunSetup setup, PassScore score, AdaptiveTempo tempo, PracticeRange range, int notesInPass) : Charge
{
    private const int ShortPass = 20;
    private const int MarkOfShortPass = 87;
    private const int MarkOfLongPass = 92;

    private int _pass = -1;
    private int _hits;
    private float _scoreShare;

    /// <summary>Where the last note of the pass lies, once that was judged.</summary>
    private float? _end;

    /// <summary>The best that was reached in this run, for who leaves before the end; 100 only when all was hit.</summary>
    public int Best { get; private set; }

    /// <summary>How many notes were hit in the pass that has just ended, if they were too few.</summary>
    public int? TooFew => _end is not null && _hits < Needed ? _hits : null;

    /// <summary>So many notes of a pass have to be hit.</summary>
    public int Needed => (int)Math.Ceiling(notesInPass * (notesInPass > ShortPass ? MarkOfLongPass : MarkOfShortPass) / 100.0);

    private float Share => 100f * _hits / notesInPass;

    private bool IsEnough => _scoreShare >= 1 && _hits >= Needed;

    public override void Hit(NoteObject note)
    {
        Follow(note);
        _hits++;
        _scoreShare = score.Share;
        // Who plays a stretch of the piece again and again comes no further than that.
        var reached = _scoreShare * Math.Min(Math.Min(Share, 100), 100 * range.rangePercentage) * tempo.Percentage / setup.TargetTempo;
        if (reached > Best) Best = (int)reached;
        Show();
    }

    public override void Miss(NoteObject note)
    {
        Follow(note);
        // The very last note spoils nothing that was good enough before.
        if (_end is null) _scoreShare = score.Share;
        Show();
    }

    public override void Empty()
    {
        _hits = 0;
        _end = null;
        Percentage = 0;
    }

    /// <summary>The notes of a chord are judged in any order, also where a pass begins and where it ends.</summary>
    private void Follow(NoteObject note)
    {
        if (note.noteIndex.seq != _pass || note.startPosition < _end) Empty();
        _pass = note.noteIndex.seq;
        if (note.lastNoteInSequence && range.isFullRange) _end = note.startPosition;
    }

    private void Show() => Percentage = _end is null ? Share : IsEnough ? 100 : 0;
}
