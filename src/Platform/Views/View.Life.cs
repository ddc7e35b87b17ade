using System.Collections;

namespace Quenta.Platform;

// What a view is told of its life and of time. Override what is needed; the stage calls only what is overridden.
public partial class View
{
    private bool _created;
    private List<IDisposable>? _owned;

    internal bool HasStarted { get; set; }

    /// <summary>Runs a routine frame by frame, up to its first wait at once. It ends with the view, or when the view is deactivated.</summary>
    public FrameTask StartTask(IEnumerator routine) => FrameTasks.Start(routine, this);

    /// <summary>Disposes of something together with this view, such as an <see cref="AudioSource"/>.</summary>
    public T Own<T>(T thing) where T : IDisposable
    {
        (_owned ??= []).Add(thing);
        return thing;
    }

    /// <summary>Calls one of the operations below. A view that fails in it takes no other one with it.</summary>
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

    /// <summary>Once, when the view first is active on a stage.</summary>
    protected internal virtual void OnCreate()
    {
    }

    /// <summary>Once, before the first step.</summary>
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
    /// True when the steps below show nothing without saying so, by a <see cref="Repaint"/>, a move or a new layout: then a
    /// page at rest isn't painted over and over. While a view is active that steps without this, every frame is painted.
    /// </summary>
    protected internal virtual bool IsStill => false;

    /// <summary>Every frame; <see cref="FrameTime.Delta"/> says how long it was.</summary>
    protected internal virtual void OnStep()
    {
    }

    /// <summary>Fifty times a second, whatever the frames do.</summary>
    protected internal virtual void OnFixedStep()
    {
    }

    /// <summary>Every frame, after all steps, tasks and tweens.</summary>
    protected internal virtual void OnLateStep()
    {
    }

    /// <summary>The window got or lost the keyboard focus.</summary>
    protected internal virtual void OnFocus(bool focused)
    {
    }

    /// <summary>The window was minimized (or the machine fell asleep), or came back.</summary>
    protected internal virtual void OnPause(bool paused)
    {
    }
}
