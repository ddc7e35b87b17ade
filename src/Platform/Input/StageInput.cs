using System.Numerics;

namespace Quenta.Platform;

/// <summary>Brings pointers and keys to the views that want them. The window calls it; a test can too.</summary>
public sealed class StageInput(Stage stage)
{
    /// <summary>The mouse counts as this finger.</summary>
    public const int Mouse = -1;

    private readonly Dictionary<int, Pointer> _pointers = [];
    private readonly List<View> _hovered = [];

    // Who used the keys that are down.
    private readonly Dictionary<Key, View> _keys = [];
    private readonly HastyPresses _haste = new();

    /// <summary>Where the mouse is; null when it is outside the window.</summary>
    public Vector2? MousePosition { get; private set; }

    /// <summary>When the player last pressed anything, by <see cref="FrameTime.Now"/>.</summary>
    public double LastPress { get; private set; }

    public void Down(Vector2 position, int id = Mouse, int clicks = 1)
    {
        if (_pointers.ContainsKey(id)) Up(position, id, cancelled: true);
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

    /// <summary>A pointer that was cancelled, or whose view is gone, presses nothing.</summary>
    public void Up(Vector2 position, int id = Mouse, bool cancelled = false)
    {
        if (!_pointers.Remove(id, out var pointer)) return;
        pointer.Position = position;
        if (pointer.Target is not { IsDestroyed: false } target) return;
        pointer.IsCancelled = cancelled || !target.IsShown;
        target.OnPointerUp(pointer);
    }

    /// <summary>Ends what is held down, as when the window loses the focus.</summary>
    public void CancelAll()
    {
        foreach (var pointer in _pointers.Values.ToArray()) Up(pointer.Position, pointer.Id, cancelled: true);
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
        // What lies below a popup hears nothing of the keyboard.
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

    /// <summary>Views move under a mouse that stands still, so the stage asks every frame.</summary>
    internal void UpdateHover()
    {
        var hit = MousePosition is { } position ? stage.HitTest(position) : null;
        // While the mouse holds something, nothing else lights up under it.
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

    /// <summary>Gives the pointer to a parent of the view that wants it more.</summary>
    private static bool Steal(Pointer pointer, View from)
    {
        for (var view = from.Parent; view is not null; view = view.Parent)
        {
            if (!view.OnPointerSteal(pointer)) continue;
            if (pointer.Target is { } before)
            {
                pointer.IsCancelled = true;
                before.OnPointerUp(pointer);
                pointer.IsCancelled = false;
            }
            pointer.Target = view;
            return true;
        }
        return false;
    }

    /// <summary>Asks all views that were not asked yet, down to and including a popup. True when there is nobody left to ask.</summary>
    private bool AskFromTop(View view, KeyPress key, View? asked, View last)
    {
        if (!view.IsActive || !view.Visible) return false;
        for (var i = view.Children.Count - 1; i >= 0; i--)
            if (i < view.Children.Count && AskFromTop(view.Children[i], key, asked, last))
                return true;
        return (asked?.IsWithin(view) != true && Use(view, key)) || view == last;
    }
}
