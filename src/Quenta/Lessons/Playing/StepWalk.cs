using Quenta.Audio;

namespace Quenta.Lessons;

/// <summary>
/// What is due on a page to play, and how much is won. A lesson goes through its steps once; trainers derive from it and
/// choose themselves what comes next. Times are seconds of the game.
/// </summary>
public class StepWalk
{
    private readonly StepEar _ear;
    private double _deafUntil = double.NegativeInfinity;

    /// <param name="sheet">What there is to play, at least one step.</param>
    /// <param name="ringTime">Seconds that a single note has to ring.</param>
    public StepWalk(StepSheet sheet, double ringTime = 0)
    {
        Sheet = sheet;
        _ear = new StepEar(ringTime);
    }

    public StepSheet Sheet { get; }

    public IReadOnlyList<PlayStep> Steps => Sheet.Steps;

    /// <summary>Of the step that is due.</summary>
    public int Index { get; protected set; }

    public PlayStep Current => Steps[Index];

    /// <summary>What was played last; none before the first.</summary>
    public PlayStep? Previous { get; private set; }

    /// <summary>Steps played so far.</summary>
    public int Count { get; private set; }

    /// <summary>How long the due note has sounded, 0 to 1.</summary>
    public float Progress => _ear.Progress;

    /// <summary>Something else than the due step was played, as it has turned out just now.</summary>
    public bool HasHeardOther => _ear.IsOther;

    /// <summary>How much is won, 0 to 1.</summary>
    public virtual float Charge => Math.Min(1, (float)Count / Steps.Count);

    public virtual bool IsDone => Charge >= 1;

    /// <summary>Seconds for which nothing counts after a step.</summary>
    protected virtual double Rest => 0;

    /// <summary>True when the due step was played just now.</summary>
    public bool Hear(DetectionOutput heard, double now)
    {
        if (now < _deafUntil) _ear.Forget();
        if (IsDone || now < _deafUntil || !_ear.Hear(heard, Current, now)) return false;
        _ear.GoOn();
        _deafUntil = now + Rest;
        Previous = Current;
        Count++;
        GoOn();
        return true;
    }

    /// <summary>The program itself plays, or the page comes in: what is heard until then is not the player.</summary>
    public void BeDeafUntil(double time)
    {
        _deafUntil = Math.Max(_deafUntil, time);
        _ear.Forget();
    }

    /// <summary>The player has had so many more seconds. True when that changes what is to be seen.</summary>
    public virtual bool Step(double seconds) => false;

    /// <summary>Chooses the next step, after <see cref="Count"/> has grown.</summary>
    protected virtual void GoOn() => Index = Count % Steps.Count;
}
