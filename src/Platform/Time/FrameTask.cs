using System.Collections;

namespace Quenta.Platform;

/// <summary>Something that a frame task can wait for by yielding it.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

/// <summary>A routine that runs frame by frame. Yielding it from another routine waits for its end.</summary>
public sealed class FrameTask : IWaitable
{
    private readonly Stack<IEnumerator> _routines = new();
    private object? _waitingFor;
    private long _steppedIn = -1;

    internal FrameTask(IEnumerator routine, View? owner)
    {
        _routines.Push(routine);
        Name = routine.GetType().Name;
        Owner = owner;
    }

    public string Name { get; }

    public View? Owner { get; }

    public bool IsDone { get; private set; }

    /// <summary>Ends the routine where it waits; what it had begun to change stays as it is.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // Lets the routine's finally blocks run.
        foreach (var routine in _routines) (routine as IDisposable)?.Dispose();
    }

    internal void Step()
    {
        // One that was started earlier in this frame has had its step.
        if (_steppedIn == FrameTime.Count) return;
        _steppedIn = FrameTime.Count;
        while (!IsDone && !Waits())
        {
            try
            {
                if (_routines.Peek().MoveNext())
                {
                    if (IsDone) return;
                    _waitingFor = _routines.Peek().Current;
                    if (_waitingFor is IEnumerator inner)
                    {
                        _routines.Push(inner);
                        _waitingFor = null;
                        continue;
                    }
                    if (_waitingFor is Wait wait) wait.Begin();
                    if (_waitingFor is null) return;
                    if (!Waits()) continue;
                    return;
                }
                _routines.Pop();
                IsDone |= _routines.Count == 0;
            }
            catch (Exception error)
            {
                ErrorLog.Write($"Task {Name} of {Owner?.Name ?? "no view"} failed", error);
                Stop();
            }
        }
    }

    private bool Waits()
    {
        var waits = _waitingFor switch
        {
            null => false,
            IWaitable waitable => !waitable.IsDone,
            Task task => !task.IsCompleted,
            _ => throw new InvalidOperationException($"Task {Name} can't wait for a {_waitingFor.GetType().Name}"),
        };
        if (!waits) _waitingFor = null;
        return waits;
    }
}

/// <summary>Waits for a frame task: yield one, or null for the next frame, or another routine, task or tween.</summary>
public sealed class Wait : IWaitable
{
    private readonly Func<bool>? _until;
    private readonly double _seconds;
    private double _end;

    private Wait(double seconds, Func<bool>? until)
    {
        _seconds = seconds;
        _until = until;
    }

    public bool IsDone => _until?.Invoke() ?? FrameTime.Now >= _end;

    public static Wait Seconds(double seconds) => new(seconds, null);

    public static Wait Until(Func<bool> condition) => new(0, condition);

    internal void Begin() => _end = FrameTime.Now + _seconds;
}
