using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Play begins with a full charge, and one note missed in ten empties it.</summary>
internal sealed class PlayCharge : Charge
{
    private readonly int _notes;
    private int _judged;
    private int _missed;

    public PlayCharge(int notes)
    {
        _notes = notes;
        Percentage = 100;
    }

    public override bool IsFull => false;

    /// <summary>Who comes to the last note has made it.</summary>
    public override bool IsLost => Shown <= 0 && _judged < _notes;

    public override void Hit(NoteObject note) => _judged++;

    public override void Miss(NoteObject note)
    {
        _judged++;
        _missed++;
        var left = (10 - 100f * _missed / _notes) * 10;
        // One miss of grace before it is empty.
        Percentage = left > 0 ? left : Shown >= 2 ? 1 : 0;
    }
}
