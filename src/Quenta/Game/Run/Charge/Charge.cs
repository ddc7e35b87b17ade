using Quenta.Highway;

namespace Quenta.Game;

/// <summary>A percentage that rises with hits and falls with misses, and decides whether a run is passed or lost. Each way of playing has its own.</summary>
internal abstract class Charge
{
    public float Percentage { get; protected set; }

    /// <summary>The whole number to display.</summary>
    public virtual int Shown => (int)Percentage;

    /// <summary>The player has mastered the piece at this tempo.</summary>
    public virtual bool IsFull => Percentage >= 100;

    /// <summary>The run is lost.</summary>
    public virtual bool IsLost => false;

    /// <summary>Called after the score has counted the note.</summary>
    public abstract void Hit(NoteObject note);

    /// <summary>Called after the score has counted the note.</summary>
    public abstract void Miss(NoteObject note);

    /// <summary>Starts a new attempt at 0.</summary>
    public virtual void Empty() => Percentage = 0;
}
