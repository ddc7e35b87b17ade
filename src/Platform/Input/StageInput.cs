using System.Numerics;

namespace Quenta.Platform;

/// <summary>Sends pointer and key events to the views. The window calls it; tests can, too.</summary>
public sealed class StageInput(Stage stage)
{
    /// <summary>The pointer id of the mouse; fingers have other ids.</summary>
    public const int Mouse = -1;

    private readonly Dictionary<int, Pointer> _pointers = [];
    private readonly List<View> _hovered = [];

    // The view that handled each pressed key.
    private readonly Dictionary<Key, View> _keys = [];
    private readonly HastyPresses _haste = new();

    /// <summary>Where the mouse is; null when it is outside the window.</summary>
    public Vector2? MousePosition { get; private set; }

    /// <summary>When the player last pressed anything, in <see cref="FrameTime.Now"/>.</summary>
    public double LastPress
    {
        get;
        private set => (PauseBefore, field) = (value - field, value);
    }

    /// <summary>Seconds between the last press and the one before.</summary>
    public double PauseBefore { get; private set; }

    public void Down(Vector2 position, int id = Mouse, int clicks = 1)
    {
        if (_pointers.ContainsKey(id)) Up(position, id, canceled: true);
        if (id != Mouse) clicks = _haste.CountTap(position);
        LastPress = FrameTime.Now;
        var hit = stage.HitTest(position);
        if (_haste.IsHasty(hit, clicks, stage.FocusTrap())) return;
        var pointer = new Pointer(id) { Position = position, Start = position, Clicks = clicks };
        _pointers[id] = pointer;
        if (stage.Listener is { } listener && hit?.IsWithin(listener) != true) stage.Focus(null);
        if (hit is null || Steal(pointer, hit)) return;
        for (var view = hit; view is not null; view = view.Parent)
        {
            if (!view.OnPointerDown(pointer)) continue;
            pointer.Target = view;
            return;
        }
    }

    public void Move(Vector2 position, int id = Mouse)
    {
        if (id == Mouse) MousePosition = position;
        if (_pointers.TryGetValue(id, out var pointer) && pointer.Position != position)
        {
            pointer.Position = position;
            if (pointer.Target is { IsActive: true } target && (pointer.IsHeld || !Steal(pointer, target))) target.OnPointerMove(pointer);
        }
        if (id == Mouse) UpdateHover();
    }

    /// <summary>A canceled pointer presses nothing, and neither does one whose view is gone.</summary>
    public void Up(Vector2 position, int id = Mouse, bool canceled = false)
    {
        if (!_pointers.Remove(id, out var pointer)) return;
        pointer.Position = position;
        if (pointer.Target is not { IsDestroyed: false } target) return;
        pointer.IsCanceled = canceled || !target.IsShown;
        target.OnPointerUp(pointer);
    }

    /// <summary>Releases everything that is pressed, for example when the window loses the focus.</summary>
    public void CancelAll()
    {
        foreach (var pointer in _pointers.Values.ToArray()) Up(pointer.Position, pointer.Id, canceled: true);
        foreach (var key in _keys.Keys.ToArray()) Release(new KeyPress(key));
    }

    public void MouseLeft()
    {
        MousePosition = null;
        UpdateHover();
    }

    public void Wheel(Vector2 distance)
    {
        if (MousePosition is not { } position) return;
        for (var view = stage.HitTest(position); view is not null; view = view.Parent)
            if (view.OnWheel(distance))
                return;
    }

    public void Press(KeyPress key)
    {
        // Views below a popup get no keys.
        var popup = stage.FocusTrap();
        View top = popup ?? stage;
        LastPress = FrameTime.Now;
        if (_haste.IsHasty(key, popup)) return;
        var asked = stage.Listener;
        for (var view = asked; view is not null; view = view == top ? null : view.Parent)
            if (view.IsActive && Use(view, key))
                return;
        if (key.Key == Key.Tab) stage.FocusNext(backwards: key.Shift);
        else AskFromTop(stage, key, asked, top);
    }

    public void Release(KeyPress key)
    {
        if (_keys.Remove(key.Place, out var user) && !user.IsDestroyed) user.OnKeyUp(key);
    }

    public void Text(string text) => stage.Listener?.OnText(text);

    public void Composition(string text) => stage.Listener?.OnComposition(text);

    /// <summary>Called every frame, because views can move under a mouse that stands still.</summary>
    internal void UpdateHover()
    {
        var hit = MousePosition is { } position ? stage.HitTest(position) : null;
        // While the mouse holds a view, it hovers over nothing else.
        if (_pointers.TryGetValue(Mouse, out var pointer) && pointer.Target is { } target) hit = hit?.IsWithin(target) == true ? target : null;
        if (_hovered.Count > 0 ? _hovered[0] == hit : hit is null) return;
        var before = _hovered.ToArray();
        _hovered.Clear();
        for (var view = hit; view is not null; view = view.Parent) _hovered.Add(view);
        foreach (var view in before)
            if (!view.IsDestroyed && !_hovered.Contains(view))
                view.Tell(nameof(View.OnHover), static left => left.OnHover(false));
        foreach (var view in _hovered.ToArray())
            if (!before.Contains(view))
                view.Tell(nameof(View.OnHover), static met => met.OnHover(true));
    }

    private bool Use(View view, KeyPress key)
    {
        if (!view.OnKey(key)) return false;
        _keys[key.Place] = view;
        _haste.Use(view);
        return true;
    }

    /// <summary>Gives the pointer to a parent that claims it.</summary>
    private static bool Steal(Pointer pointer, View from)
    {
        for (var view = from.Parent; view is not null; view = view.Parent)
        {
            if (!view.OnPointerSteal(pointer)) continue;
            if (pointer.Target is { } before)
            {
                pointer.IsCanceled = true;
                before.OnPointerUp(pointer);
                pointer.IsCanceled = false;
            }
            pointer.Target = view;
            return true;
        }
        return false;
    }

    /// <summary>Offers the key to all views that haven't had it yet, down to and including a popup. True when the search is over.</summary>
    private bool AskFromTop(View view, KeyPress key, View? asked, View last)
    {
        if (!view.IsActive || !view.Visible) return false;
        for (var i = view.Children.Count - 1; i >= 0; i--)
            if (i < view.Children.Count && AskFromTop(view.Children[i], key, asked, last))
                return true;
        return (asked?.IsWithin(view) != true && Use(view, key)) || view == last;
    }
}
