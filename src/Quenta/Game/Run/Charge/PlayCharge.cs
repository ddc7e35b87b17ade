using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>For Play: starts full, and is empty after one missed note in ten.</summary>
internal sealed class PlayCharge : Charge
{
    private readonly GameScoreObject _score;
    private readonly int _notes;

    public PlayCharge(GameScoreObject score, int notes)
    {
        (_score, _notes) = (score, notes);
        Percentage = Left;
    }

    public override bool IsFull => false;

    /// <summary>A player who reaches the last note has passed.</summary>
    public override bool IsLost => Shown <= 0 && _score.total < _notes;

    private float Left => (10 - 100f * _score.miss / _notes) * 10;

    public override void Hit(NoteObject note)
    {
    }

    // Before the charge is empty, one more miss is allowed.
    public override void Miss(NoteObject note) => Percentage = Left > 0 ? Left : Shown >= 2 ? 1 : 0;
}
