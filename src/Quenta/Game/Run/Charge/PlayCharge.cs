using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Play begins with a full charge, and one note missed in ten empties it.</summary>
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

    /// <summary>Who comes to the last note has made it.</summary>
    public override bool IsLost => Shown <= 0 && _score.total < _notes;

    private float Left => (10 - 100f * _score.miss / _notes) * 10;

    public override void Hit(NoteObject note)
    {
    }

    // One miss of grace before it is empty.
    public override void Miss(NoteObject note) => Percentage = Left > 0 ? Left : Shown >= 2 ? 1 : 0;
}
