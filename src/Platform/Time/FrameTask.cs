using System.Collections;

namespace Quenta.Platform;

/// <summary>Anything that a frame task can yield to wait for it.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

/// <summary>A routine that runs frame by frame. Another routine can yield it to wait for its end.</summary>
public sealed class FrameTask : IWaitable
{
    private readonly Stack<IEnumerator> _routines = new();
    private object? _waitingFor;
    private long _steppedIn = -1;
    private bool _isRunning;

    internal FrameTask(IEnumerator routine, View? owner)
    {
        _routines.Push(routine);
        Name = routine.GetType().Name;
        Owner = owner;
    }

    public string Name { get; }

    public View? Owner { get; }

    public bool IsDone { get; private set; }

    /// <summary>An exception ended it.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>Work on other threads that this task is waiting for.</summary>
    internal Task? Awaited => IsDone ? null : _waitingFor as Task;

    /// <summary>Ends the routine at its current wait; changes it has already made stay.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // A routine that stops itself still runs to its next wait.
        if (!_isRunning) CleanUp();
    }

    internal void Step()
    {
        // A task started earlier in this frame has already had its step.
        if (_steppedIn == FrameTime.Count) return;
        _steppedIn = FrameTime.Count;
        _isRunning = true;
        try
        {
            var goesOn = true;
            while (goesOn && !IsDone && !Waits()) goesOn = GoOn();
        }
        catch (Exception error)
        {
            Fail(error);
        }
        _isRunning = false;
        if (IsDone) CleanUp();
    }

    /// <summary>Runs to the next wait, or to the end of a routine; false if it must continue in the next frame.</summary>
    private bool GoOn()
    {
        Stage.Current?.Stir();
        var routine = _routines.Peek();
        if (!routine.MoveNext())
        {
            _routines.Pop();
            IsDone |= _routines.Count == 0;
            return true;
        }
        _waitingFor = routine.Current;
        if (_waitingFor is Wait wait) wait.Begin();
        if (_waitingFor is not IEnumerator inner) return _waitingFor is not null;
        _routines.Push(inner);
        _waitingFor = null;
        return true;
    }

    // Disposes of the unfinished routines, so that their finally blocks run.
    private void CleanUp()
    {
        while (_routines.TryPop(out var routine))
        {
            try
            {
                (routine as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Fail(error);
            }
        }
    }

    private void Fail(Exception error)
    {
        ErrorLog.Write($"Task {Name} of {Owner?.Name ?? "no view"} failed", error);
        IsDone = HasFailed = true;
    }

    /// <summary>Throws the exception of a failed task: the routine can't continue without its result.</summary>
    private static bool IsOver(Task task)
    {
        if (task.IsCompleted) task.GetAwaiter().GetResult();
        return task.IsCompleted;
    }

    private bool Waits()
    {
        var waits = _waitingFor switch
        {
            null => false,
            IWaitable waitable => !waitable.IsDone,
            Task task => !IsOver(task),
            _ => throw new InvalidOperationException($"Task {Name} can't wait for a {_waitingFor.GetType().Name}"),
        };
        if (!waits) _waitingFor = null;
        return waits;
    }
}

/// <summary>A wait that a frame task can yield. It can also yield null for the next frame, another routine, a task or a tween.</summary>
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
