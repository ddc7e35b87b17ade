using System.Collections.Concurrent;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// The root of all views, and the frame: <see cref="Frame"/> moves everything on, <see cref="Render"/> paints it.
/// A window does both in turn; a test does it without one.
/// </summary>
public sealed class Stage : View
{
    /// <summary>The smallest stage; a wider window shows more to the sides, a higher one more above and below.</summary>
    public static readonly SKSize DesignSize = new(1280, 720);

    private const double FixedStep = 1 / 50.0;

    /// <summary>What has moved is painted sharp again a frame later.</summary>
    private const int FramesToSettle = 3;

    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly StepList _starts = new(nameof(OnStart));
    private readonly StepList _steps = new(nameof(OnStep));
    private readonly StepList _fixedSteps = new(nameof(OnFixedStep));
    private readonly StepList _lateSteps = new(nameof(OnLateStep));
    private readonly StepList _focusListeners = new(nameof(OnFocus));
    private readonly StepList _pauseListeners = new(nameof(OnPause));
    private double _fixedTime;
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

    /// <summary>The stage that was made last: the window's, or a test's.</summary>
    public static Stage Current { get; private set; } = null!;

    public StageInput Input { get; }

    /// <summary>Scenes live here, under <see cref="Platform.Scenes"/>.</summary>
    public View Scenes { get; }

    /// <summary>Views here outlive all scenes and lie above them.</summary>
    public View Lasting { get; }

    public View? Focused { get; private set; }

    /// <summary>Who hears the keyboard first: the view in focus, unless it is hidden or a popup lies over it.</summary>
    internal View? Listener => Focused is { IsShown: true } focused && focused.IsWithin(FocusTrap() ?? this) ? focused : null;

    /// <summary>True after the focus was moved with the keyboard, so that controls show it.</summary>
    public bool ShowsFocus { get; private set; }

    /// <summary>Nothing can look other than it was painted last.</summary>
    public bool IsAtRest => _framesToPaint <= 0;

    /// <summary>Runs at the start of each frame, when its time is known: the window brings the player's input.</summary>
    internal Action? Beginning { get; set; }

    /// <summary>Screen pixels a design pixel.</summary>
    public float PixelScale { get; private set; } = 1;

    /// <summary>The program wants to end: the window closes after this frame.</summary>
    public bool HasQuit { get; private set; }

    public void Quit() => HasQuit = true;

    /// <summary>Runs an action on the main thread at the start of the next frame; callable from any thread.</summary>
    public void Post(Action action) => _posted.Enqueue(action);

    /// <summary>Fits the stage to a window of so many screen pixels.</summary>
    public void Resize(float width, float height)
    {
        PixelScale = Math.Max(.01f, Math.Min(width / DesignSize.Width, height / DesignSize.Height));
        Width = width / PixelScale;
        Height = height / PixelScale;
    }

    /// <summary>One frame that took so many seconds. The order of its parts is relied upon.</summary>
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
        for (_fixedTime += FrameTime.Delta; _fixedTime >= FixedStep; _fixedTime -= FixedStep)
            _fixedSteps.Run(static view => view.OnFixedStep());
        _steps.Run(static view => view.OnStep());
        FrameTasks.Step();
        Tween.StepAll();
        _lateSteps.Run(static view => view.OnLateStep());
        Platform.Scenes.Settle();
        Arrange();
    }

    /// <summary>Has the next frames painted. Whatever could change a picture calls it: a repaint, a step, a task, a tween, the player.</summary>
    internal void Stir() => _framesToPaint = FramesToSettle;

    public void Render(SKCanvas canvas)
    {
        Arrange();
        _framesToPaint--;
        var wasPainting = FrameTime.IsPainting;
        FrameTime.IsPainting = true;
        canvas.Clear(SKColors.Black);
        canvas.Save();
        canvas.Scale(PixelScale);
        Paint(canvas);
        canvas.Restore();
        FrameTime.IsPainting = wasPainting;
    }

    /// <summary>Tells the views that the window got or lost the keyboard focus.</summary>
    public void SendFocus(bool focused)
    {
        if (!focused) Input.CancelAll();
        _focusListeners.Run(view => view.OnFocus(focused));
    }

    /// <summary>Tells the views that the window was minimized or came back.</summary>
    public void SendPause(bool paused) => _pauseListeners.Run(view => view.OnPause(paused));

    public void Focus(View? view, bool byKeyboard = false)
    {
        ShowsFocus = byKeyboard;
        if (Focused == view) return;
        // What is in a popup gives the focus back when it goes.
        if (view is not null && FocusTrap() is { } popup && view.IsWithin(popup) && Focused?.IsWithin(popup) != true) _focusedBelow = Focused;
        var before = Focused;
        Focused = view;
        before.Alive()?.Tell(nameof(OnFocusChanged), static view => view.OnFocusChanged(false));
        if (Focused != view) return;
        view?.Tell(nameof(OnFocusChanged), static view => view.OnFocusChanged(true));
        if (!byKeyboard) return;
        for (var parent = view?.Parent; parent is not null; parent = parent.Parent) parent.OnReveal(view!);
    }

    /// <summary>Moves the focus to the next view that can take it, in the order of painting.</summary>
    public void FocusNext(bool backwards = false)
    {
        var stops = (FocusTrap() ?? this).TabStops();
        if (stops.Count == 0) return;
        var at = Focused is null ? -1 : stops.IndexOf(Focused);
        var next = at < 0 ? backwards ? stops.Count - 1 : 0 : (at + (backwards ? -1 : 1) + stops.Count) % stops.Count;
        Focus(stops[next], byKeyboard: true);
    }

    /// <summary>The view in focus goes away: what had the focus before its popup came gets it back.</summary>
    internal void LoseFocus()
    {
        var below = _focusedBelow;
        _focusedBelow = null;
        Focus(below is { IsShown: true } ? below : null, ShowsFocus);
    }

    /// <summary>The topmost view that keeps the keyboard to itself, if there is one.</summary>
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
        _fixedSteps.Add(view);
        _lateSteps.Add(view);
        _focusListeners.Add(view);
        _pauseListeners.Add(view);
    }

    internal void Forget(View view)
    {
        if (Focused == view) LoseFocus();
        _starts.Remove(view);
        _steps.Remove(view);
        _fixedSteps.Remove(view);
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

    /// <summary>Lays out what has changed, for those who need sizes before the frame ends.</summary>
    public void Arrange()
    {
        // Lists fill themselves once they know their size, which wants a second round.
        for (var round = 0; round < 3 && (round == 0 || NeedsLayout); round++) Place(SKRect.Create(Width, Height));
    }
}
