using Quenta.Highway;

namespace Quenta.Game;

/// <summary>
/// For practice: counts the hits of one pass. If they aren't enough at its end, it starts over. When the player practices only a part of
/// the piece, the hits of repeated passes add up.
/// </summary>
internal sealed class PracticeCharge(RunSetup setup, PassScore score, AdaptiveTempo tempo, PracticeRange range, int notesInPass) : Charge
{
    private const int ShortPass = 20;
    private const int MarkOfShortPass = 87;
    private const int MarkOfLongPass = 92;

    private int _pass = -1;
    private int _judged;
    private int _hits;
    private float _scoreShare;

    /// <summary>The position of the last note in the pass, after it was judged.</summary>
    private float? _end;

    /// <summary>The best percentage in this run, for players who leave before the end. It is only 100 if all notes were hit.</summary>
    public int Best { get; private set; }

    /// <summary>At least one note was visible in the pass with the best percentage.</summary>
    public bool HasShownNotes { get; private set; }

    /// <summary>
    /// The number of hits in the pass that has just ended, if they weren't enough; otherwise null. It is also null if the player
    /// jumped or changed the tempo on the way, because then too few notes counted.
    /// </summary>
    public int? TooFew => _end is not null && _hits < Needed && _judged >= Needed ? _hits : null;

    /// <summary>The pass has just ended with enough hits, but without the score that this mode requires.</summary>
    public bool LacksScore => _end is not null && _hits >= Needed && !IsEnough;

    /// <summary>The number of notes that the player must hit in a pass.</summary>
    public int Needed => (int)Math.Ceiling(notesInPass * (notesInPass > ShortPass ? MarkOfLongPass : MarkOfShortPass) / 100.0);

    private float Share => 100f * _hits / notesInPass;

    private bool IsEnough => _scoreShare >= 1 && _hits >= Needed;

    public override void Hit(NoteObject note)
    {
        Follow(note);
        _hits++;
        _scoreShare = score.Share;
        // Repeating a part of the piece can't count for more than that part.
        var reached = _scoreShare * Math.Min(Math.Min(Share, 100), 100 * range.rangePercentage) * tempo.Percentage / setup.TargetTempo;
        if (reached > Best) (Best, HasShownNotes) = ((int)reached, score.HasShownNotes);
        Show();
    }

    public override void Miss(NoteObject note)
    {
        Follow(note);
        // If everything was good enough before, the very last note can't spoil it.
        if (_end is null) _scoreShare = score.Share;
        Show();
    }

    public override void Empty()
    {
        _judged = _hits = 0;
        _end = null;
        Percentage = 0;
    }

    /// <summary>Handles the start and the end of a pass, where the notes of a chord may be judged in any order.</summary>
    private void Follow(NoteObject note)
    {
        if (note.noteIndex.seq != _pass || note.startPosition < _end) Empty();
        _judged++;
        _pass = note.noteIndex.seq;
        if (note.lastNoteInSequence && range.isFullRange) _end = note.startPosition;
    }

    private void Show() => Percentage = _end is null ? Share : IsEnough ? 100 : 0;
}
