using Quenta.Highway;

namespace Quenta.Game;

/// <summary>What hits and misses fill and empty, in percent. It decides whether a run is passed or lost; each way of playing has its own.</summary>
internal abstract class Charge
{
    public float Percentage { get; protected set; }

    /// <summary>The whole number that is shown.</summary>
    public virtual int Shown => (int)Percentage;

    /// <summary>The piece is mastered at this tempo.</summary>
    public virtual bool IsFull => Percentage >= 100;

    /// <summary>The run is over.</summary>
    public virtual bool IsLost => false;

    /// <summary>The score has counted it already.</summary>
    public abstract void Hit(NoteObject note);

    /// <summary>The score has counted it already.</summary>
    public abstract void Miss(NoteObject note);

    /// <summary>A new attempt, from nothing.</summary>
    public virtual void Empty() => Percentage = 0;
}
