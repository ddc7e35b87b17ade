using System.Collections;

namespace Quenta.Platform;

// Lifetime and time events of a view. Override only what you need; the stage calls only overridden methods.
public partial class View
{
    private bool _created;
    private List<IDisposable>? _owned;

    internal bool HasStarted { get; set; }

    /// <summary>Runs a routine frame by frame, starting at once. It ends when the view is destroyed or deactivated.</summary>
    public FrameTask StartTask(IEnumerator routine) => FrameTasks.Start(routine, this);

    /// <summary>Disposes of an object together with this view, such as an <see cref="AudioSource"/>.</summary>
    public T Own<T>(T thing) where T : IDisposable
    {
        (_owned ??= []).Add(thing);
        return thing;
    }

    /// <summary>Calls one of the methods below. If it throws, other views aren't affected.</summary>
    internal void Tell(string operation, Action<View> call)
    {
        try
        {
            call(this);
        }
        catch (Exception error)
        {
            ErrorLog.Write($"{Name}.{operation} failed", error);
        }
    }

    /// <summary>Called once, when the view is active on a stage for the first time.</summary>
    protected internal virtual void OnCreate()
    {
    }

    /// <summary>Called once, before the first step.</summary>
    protected internal virtual void OnStart()
    {
    }

    protected internal virtual void OnActivate()
    {
    }

    protected internal virtual void OnDeactivate()
    {
    }

    protected internal virtual void OnDestroy()
    {
    }

    /// <summary>
    /// Return true if the steps below change the picture only by a <see cref="Repaint"/>, a move or a new layout. Otherwise every
    /// frame is painted while this view is in sight and has steps.
    /// </summary>
    protected internal virtual bool IsStill => false;

    /// <summary>Called every frame; <see cref="FrameTime.Delta"/> is its length.</summary>
    protected internal virtual void OnStep()
    {
    }

    /// <summary>Called every frame, after all steps, tasks and tweens.</summary>
    protected internal virtual void OnLateStep()
    {
    }

    /// <summary>The window has gained or lost the keyboard focus.</summary>
    protected internal virtual void OnFocus(bool focused)
    {
    }

    /// <summary>The window was minimized (or the machine went to sleep), or restored.</summary>
    protected internal virtual void OnPause(bool paused)
    {
    }
}
