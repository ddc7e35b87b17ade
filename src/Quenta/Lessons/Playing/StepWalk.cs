using Quenta.Audio;

namespace Quenta.Lessons;

/// <summary>
/// The player's way through the steps of a page, and the progress. A lesson goes through its steps once; trainers derive from this
/// class and choose the next step themselves. All times are in seconds of the game clock.
/// </summary>
public class StepWalk
{
    private readonly StepEar _ear;
    private double _deafUntil = double.NegativeInfinity;

    /// <param name="sheet">The steps to play; at least one.</param>
    /// <param name="ringTime">How many seconds a single note must ring.</param>
    public StepWalk(StepSheet sheet, double ringTime = 0)
    {
        Sheet = sheet;
        _ear = new StepEar(ringTime);
    }

    public StepSheet Sheet { get; }

    public IReadOnlyList<PlayStep> Steps => Sheet.Steps;

    /// <summary>The index of the current step.</summary>
    public int Index { get; protected set; }

    public PlayStep Current => Steps[Index];

    /// <summary>The step played last; null before the first.</summary>
    public PlayStep? Previous { get; private set; }

    /// <summary>The number of steps played.</summary>
    public int Count { get; private set; }

    /// <summary>How long the current note has sounded, from 0 to 1.</summary>
    public float Progress => _ear.Progress;

    /// <summary>The player has just played something else.</summary>
    public bool HasHeardOther => _ear.IsOther;

    /// <summary>The pitch of what the player has just played instead; null if it may have been a noise.</summary>
    public int? Other => _ear.Other;

    /// <summary>The progress on this page, from 0 to 1.</summary>
    public virtual float Charge => Math.Min(1, (float)Count / Steps.Count);

    public virtual bool IsDone => Charge >= 1;

    /// <summary>Something was just struck, and it isn't known yet whether it was the right note.</summary>
    protected bool IsUndecided => _ear.IsUndecided;

    /// <summary>Seconds after a step in which nothing counts.</summary>
    protected virtual double Rest => 0;

    /// <summary>True when the player has just completed the current step.</summary>
    public bool Hear(DetectionOutput heard, double now)
    {
        if (now < _deafUntil) _ear.Forget();
        if (!IsListening(now) || !_ear.Hear(heard, Current, now, ringsOn: Previous?.FirstPitch == Current.FirstPitch)) return false;
        _ear.GoOn();
        _deafUntil = now + Rest;
        Previous = Current;
        Count++;
        GoOn();
        return true;
    }

    public bool IsListening(double now) => !IsDone && now >= _deafUntil;

    /// <summary>Ignores all sounds until then, because the program itself is playing, or the page is still appearing.</summary>
    public void BeDeafUntil(double time)
    {
        _deafUntil = Math.Max(_deafUntil, time);
        _ear.Forget();
    }

    /// <summary>Advances the time. True if that changes what the page shows.</summary>
    public virtual bool Step(double seconds) => false;

    /// <summary>Chooses the next step. <see cref="Count"/> already includes the last one.</summary>
    protected virtual void GoOn() => Index = Count % Steps.Count;
}
