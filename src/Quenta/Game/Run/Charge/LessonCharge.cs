using Quenta.Highway;

namespace Quenta.Game;

/// <summary>On a page of a lesson every note fills its part. Nothing empties it: the notes wait, and the page ends with the last one.</summary>
internal sealed class LessonCharge(int notes) : Charge
{
    /// <summary>The run itself sees the last note.</summary>
    public override bool IsFull => false;

    public override void Hit(NoteObject note) => Percentage = Math.Min(100, Percentage + 100f / notes);

    public override void Miss(NoteObject note)
    {
    }
}
