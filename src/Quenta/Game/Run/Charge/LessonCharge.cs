using Quenta.Highway;

namespace Quenta.Game;

/// <summary>For drills in a lesson: every note adds its share, and nothing is lost, because the notes wait. The page ends with the last one.</summary>
internal sealed class LessonCharge(int notes) : Charge
{
    /// <summary>Always false, because the run itself detects the last note.</summary>
    public override bool IsFull => false;

    public override void Hit(NoteObject note) => Percentage = Math.Min(100, Percentage + 100f / notes);

    public override void Miss(NoteObject note)
    {
    }
}
