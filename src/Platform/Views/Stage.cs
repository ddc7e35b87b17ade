using System.Collections.Concurrent;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// The root of all views, and the frame loop: <see cref="Frame"/> updates everything, <see cref="Render"/> paints it. A window
/// calls both in turn; tests do so without one.
/// </summary>
public sealed class Stage : View
{
    /// <summary>The smallest stage. A wider window shows more at the sides, a higher one more above and below.</summary>
    public static readonly SKSize DesignSize = new(1280, 720);

    /// <summary>A view that has moved is painted sharp one frame later.</summary>
    private const int FramesToSettle = 3;

    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly StepList _starts = new(nameof(OnStart));
    private readonly StepList _steps = new(nameof(OnStep));
    private readonly StepList _lateSteps = new(nameof(OnLateStep));
    private readonly StepList _focusListeners = new(nameof(OnFocus));
    private readonly StepList _pauseListeners = new(nameof(OnPause));
    private View? _focusedBelow;
    private int _framesToPaint;

    public Stage()
    {
        Current = this;
        Input = new StageInput(this);
        Overflow = 0;
        Scenes = Add(new View { Name = "Scenes", Anchor = Anchor.Fill, Overflow = 0 });
        Lasting = Add(new View { Name = "Lasting", Anchor = Anchor.Fill, Overflow = 0 });
        MoveTo(this);
        UpdateActivity(true);
        Resize(DesignSize.Width, DesignSize.Height);
    }

    /// <summary>The newest stage: the window's, or a test's.</summary>
    public static Stage Current { get; private set; } = null!;

    public StageInput Input { get; }

    /// <summary>The parent of all scenes; see <see cref="Platform.Scenes"/>.</summary>
    public View Scenes { get; }

    /// <summary>Views here lie above all scenes, and stay when scenes change.</summary>
    public View Lasting { get; }

    public View? Focused { get; private set; }

    /// <summary>The view that gets keys first: the one in focus, unless it is hidden or below a popup.</summary>
    internal View? Listener => Focused is { IsShown: true } focused && focused.IsWithin(FocusTrap() ?? this) ? focused : null;

    /// <summary>True after the keyboard has moved the focus: then controls show an outline.</summary>
    public bool ShowsFocus { get; private set; }

    /// <summary>Painting again would give the same picture.</summary>
    public bool IsAtRest => _framesToPaint <= 0;

    /// <summary>How often the stage was painted.</summary>
    internal long Pictures { get; private set; }

    /// <summary>Runs at the start of each frame, once its time is known: the window passes in the player's input here.</summary>
    internal Action? Beginning { get; set; }

    /// <summary>Screen pixels per design pixel.</summary>
    public float PixelScale { get; private set; } = 1;

    /// <summary>The program has asked to end: the window closes after this frame.</summary>
    public bool HasQuit { get; private set; }

    public void Quit() => HasQuit = true;

    /// <summary>Runs an action on the main thread at the start of the next frame; callable from any thread.</summary>
    public void Post(Action action) => _posted.Enqueue(action);

    /// <summary>Fits the stage to a window of this many screen pixels.</summary>
    public void Resize(float width, float height)
    {
        PixelScale = Math.Max(.01f, Math.Min(width / DesignSize.Width, height / DesignSize.Height));
        Width = width / PixelScale;
        Height = height / PixelScale;
    }

    /// <summary>Runs one frame of this many seconds. Other code depends on the order of its parts.</summary>
    public void Frame(double seconds)
    {
        FrameTime.Advance(seconds);
        Beginning?.Invoke();
        for (var count = _posted.Count; count > 0 && _posted.TryDequeue(out var action); count--)
        {
            Guard(action);
            Stir();
        }
        Input.UpdateHover();
        _starts.Run(static _ => { });
        _steps.Run(static view => view.OnStep());
        FrameTasks.Step();
        Tween.StepAll();
        _lateSteps.Run(static view => view.OnLateStep());
        Platform.Scenes.Settle();
        Arrange();
    }

    /// <summary>
    /// Requests that the next frames are painted. Everything that may change the picture calls this: a repaint, a step, a task, a
    /// tween, the player's input.
    /// </summary>
    internal void Stir() => _framesToPaint = FramesToSettle;

    public void Render(SKCanvas canvas)
    {
        Arrange();
        _framesToPaint--;
        Pictures++;
        var wasPainting = FrameTime.IsPainting;
        FrameTime.IsPainting = true;
        canvas.Clear(SKColors.Black);
        canvas.Save();
        canvas.Scale(PixelScale);
        Paint(canvas);
        canvas.Restore();
        FrameTime.IsPainting = wasPainting;
    }

    /// <summary>Tells the views that the window has gained or lost the keyboard focus.</summary>
    public void SendFocus(bool focused)
    {
        if (!focused) Input.CancelAll();
        _focusListeners.Run(view => view.OnFocus(focused));
    }

    /// <summary>Tells the views that the window was minimized or restored.</summary>
    public void SendPause(bool paused) => _pauseListeners.Run(view => view.OnPause(paused));

    public void Focus(View? view, bool byKeyboard = false)
    {
        ShowsFocus = byKeyboard;
        if (Focused == view) return;
        // When the popup closes, the view that had the focus before gets it back.
        if (view is not null && FocusTrap() is { } popup && view.IsWithin(popup) && Focused?.IsWithin(popup) != true) _focusedBelow = Focused;
        var before = Focused;
        Focused = view;
        before.Alive()?.Tell(nameof(OnFocusChanged), static view => view.OnFocusChanged(false));
        if (Focused != view) return;
        view?.Tell(nameof(OnFocusChanged), static view => view.OnFocusChanged(true));
        if (!byKeyboard) return;
        for (var parent = view?.Parent; parent is not null; parent = parent.Parent) parent.OnReveal(view!);
    }

    /// <summary>Moves the focus to the next view that can take it, in painting order.</summary>
    public void FocusNext(bool backwards = false)
    {
        var stops = (FocusTrap() ?? this).TabStops();
        if (stops.Count == 0) return;
        var at = Focused is null ? -1 : stops.IndexOf(Focused);
        var next = at < 0 ? backwards ? stops.Count - 1 : 0 : (at + (backwards ? -1 : 1) + stops.Count) % stops.Count;
        Focus(stops[next], byKeyboard: true);
    }

    /// <summary>The view in focus is going away: the view that had the focus before the popup gets it back.</summary>
    internal void LoseFocus()
    {
        var below = _focusedBelow;
        _focusedBelow = null;
        Focus(below is { IsShown: true } ? below : null, ShowsFocus);
    }

    /// <summary>The topmost view that keeps all keys to itself, if there is one.</summary>
    internal View? FocusTrap()
    {
        return Search(this);

        static View? Search(View view)
        {
            if (!view.IsActive || !view.Visible) return null;
            for (var i = view.Children.Count - 1; i >= 0; i--)
                if (Search(view.Children[i]) is { } found)
                    return found;
            return view.TrapsFocus ? view : null;
        }
    }

    internal void Remember(View view)
    {
        _starts.Add(view);
        _steps.Add(view);
        _lateSteps.Add(view);
        _focusListeners.Add(view);
        _pauseListeners.Add(view);
    }

    internal void Forget(View view)
    {
        if (Focused == view) LoseFocus();
        _starts.Remove(view);
        _steps.Remove(view);
        _lateSteps.Remove(view);
        _focusListeners.Remove(view);
        _pauseListeners.Remove(view);
    }

    internal static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            ErrorLog.Write("An action failed", error);
        }
    }

    /// <summary>Updates the layout now, for code that needs sizes before the frame ends.</summary>
    public void Arrange()
    {
        // Lists create their cells once they know their size, which takes a second round.
        for (var round = 0; round < 3 && (round == 0 || NeedsLayout); round++) Place(SKRect.Create(Width, Height));
    }
}
