namespace Quenta.Platform;

/// <summary>
/// Anything on the screen: a rectangle with children, painted by <see cref="Draw"/>, with On... methods for time and input. Compose
/// screens with object initializers. Lengths are in design pixels: the stage is 720 high.
/// </summary>
public partial class View
{
    private readonly List<View> _children = [];
    private bool _active = true;
    private string? _name;

    public string Name
    {
        get => _name ?? GetType().Name;
        set => _name = value;
    }

    /// <summary>The text that the view shows, if any. Scripts find a view by it, or by its name.</summary>
    public virtual string? Words => null;

    public View? Parent { get; private set; }

    /// <summary>The children in painting order, so the last one is on top. Setting this destroys the old children.</summary>
    public IReadOnlyList<View> Children
    {
        get => _children;
        set
        {
            while (_children.Count > 0) _children[^1].Destroy();
            foreach (var child in value) Add(child);
        }
    }

    public Stage? Stage { get; private set; }

    /// <summary>True after the view was destroyed. For fields that may point to a destroyed view, see <see cref="ViewExtensions.Alive"/>.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>Off: not painted, no input, no steps, and its tasks end. This includes its children.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value) return;
            _active = value;
            InvalidateLayout();
            UpdateActivity(Parent is null ? Stage is not null : Parent.IsActive);
        }
    }

    /// <summary>Active, with all its parents, on a stage.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Active, and neither the view nor a parent is invisible: the player can see and use it.</summary>
    public bool IsShown
    {
        get
        {
            for (var view = this; view is not null; view = view.Parent)
                if (!view.Visible)
                    return false;
            return IsActive;
        }
    }

    /// <summary>Off: no steps and no focus events, but it is painted and its tasks run. Children aren't affected.</summary>
    public bool Enabled { get; set; } = true;

    public T Add<T>(T child) where T : View => Insert(_children.Count, child);

    public T Insert<T>(int index, T child) where T : View
    {
        if (child.Parent is { } before)
        {
            if (before == this && _children.IndexOf(child) < index) index--;
            before._children.Remove(child);
            before.InvalidateLayout();
        }
        child.Parent = this;
        _children.Insert(Math.Clamp(index, 0, _children.Count), child);
        InvalidateLayout();
        child.MoveTo(Stage);
        child.UpdateActivity(IsActive);
        return child;
    }

    /// <summary>Removes the view from its parent; it can be added elsewhere.</summary>
    public void Remove()
    {
        if (Parent is not { } parent) return;
        parent._children.Remove(this);
        Parent = null;
        UpdateActivity(false);
        MoveTo(null);
        parent.InvalidateLayout();
    }

    /// <summary>Destroys the view, with its children and tasks.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        Remove();
        DestroyTree();
    }

    /// <summary>The topmost visible view with this name or text. Scripts and tests use it to find a button.</summary>
    public View? FindWords(string words)
    {
        if (!IsActive || !Visible || Alpha <= 0) return null;
        for (var i = _children.Count - 1; i >= 0; i--)
            if (_children[i].FindWords(words) is { } found)
                return found;
        return words.Equals(Name, StringComparison.OrdinalIgnoreCase) || words.Equals(Words, StringComparison.OrdinalIgnoreCase) ? this : null;
    }

    /// <summary>The first view of a type at or below this one, in painting order.</summary>
    public T? Find<T>() where T : class
    {
        if (this is T match) return match;
        foreach (var child in _children)
            if (child.Find<T>() is { } found)
                return found;
        return null;
    }

    internal void MoveTo(Stage? stage)
    {
        if (Stage == stage) return;
        Stage?.Forget(this);
        Stage = stage;
        stage?.Remember(this);
        foreach (var child in _children) child.MoveTo(stage);
    }

    internal void UpdateActivity(bool parentIsActive)
    {
        var active = parentIsActive && _active && Stage is not null;
        if (IsActive != active)
        {
            IsActive = active;
            if (active)
            {
                if (!_created)
                {
                    _created = true;
                    Tell(nameof(OnCreate), static view => view.OnCreate());
                }
                Tell(nameof(OnActivate), static view => view.OnActivate());
            }
            else
            {
                FrameTasks.EndAll(this);
                if (HasFocus) Stage!.LoseFocus();
                Tell(nameof(OnDeactivate), static view => view.OnDeactivate());
            }
        }
        for (var i = 0; i < _children.Count; i++) _children[i].UpdateActivity(IsActive);
    }

    private void DestroyTree()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        FrameTasks.EndAll(this);
        // A copy, because destroying a child may remove its siblings.
        foreach (var child in _children.ToArray()) child.DestroyTree();
        if (_created) Tell(nameof(OnDestroy), static view => view.OnDestroy());
        _owned?.ForEach(static thing => thing.Dispose());
        _picture?.Dispose();
        _clip?.Dispose();
    }
}

public static class ViewExtensions
{
    /// <summary>The view, or null if it was destroyed. For fields that may point to a destroyed view.</summary>
    public static T? Alive<T>(this T? view) where T : View => view is { IsDestroyed: false } ? view : null;
}
