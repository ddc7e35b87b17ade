using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

// What a view is told of pointers and keys.
public partial class View
{
    private const double TimeToCome = .3;

    private double _trapsSince;

    /// <summary>Off: pointers pass through to what lies behind; children still get theirs.</summary>
    public bool TakesPointer { get; set; }

    /// <summary>Reachable with the Tab key.</summary>
    public bool Focusable { get; set; }

    /// <summary>The keyboard is for this view and its children alone, as long as it is seen: what lies below a popup hears nothing.</summary>
    public bool TrapsFocus
    {
        get;
        set
        {
            if (value && !field) _trapsSince = FrameTime.Now;
            field = value;
        }
    }

    /// <summary>It has only just opened over the page: a press is meant for what lay there before.</summary>
    internal bool IsComing => TrapsFocus && FrameTime.Now - _trapsSince < TimeToCome;

    public bool HasFocus => Stage?.Focused == this;

    /// <summary>A pointer went down here. True keeps its moves and its release for this view; false passes it on to the parent.</summary>
    protected internal virtual bool OnPointerDown(Pointer pointer) => TakesPointer;

    protected internal virtual void OnPointerMove(Pointer pointer)
    {
    }

    /// <summary>The pointer was released, also outside the view; <see cref="Pointer.IsCancelled"/> when something else took it.</summary>
    protected internal virtual void OnPointerUp(Pointer pointer)
    {
    }

    /// <summary>A pointer goes down on a child, or one that a child has moved. True takes it from the child, as a list does when it is dragged.</summary>
    protected internal virtual bool OnPointerSteal(Pointer pointer) => false;

    /// <summary>The mouse came over the view or left it.</summary>
    protected internal virtual void OnHover(bool over)
    {
    }

    /// <summary>The wheel turned, in pixels, toward the right and the end of the page. True when it was used; false passes it on to the parent.</summary>
    protected internal virtual bool OnWheel(Vector2 distance) => false;

    /// <summary>
    /// A key went down: first the view in focus and its parents are asked, then all others from the topmost down.
    /// True when it was used.
    /// </summary>
    protected internal virtual bool OnKey(KeyPress key) => false;

    /// <summary>A key went up that this view has used, or counts as such because the window lost the focus.</summary>
    protected internal virtual void OnKeyUp(KeyPress key)
    {
    }

    /// <summary>Text was typed while this view had the focus.</summary>
    protected internal virtual void OnText(string text)
    {
    }

    /// <summary>Text that an input method is still composing; empty when it has ended.</summary>
    protected internal virtual void OnComposition(string text)
    {
    }

    protected internal virtual void OnFocusChanged(bool focused)
    {
    }

    /// <summary>A view somewhere inside this one got the focus by keyboard: bring it into sight.</summary>
    protected internal virtual void OnReveal(View inner)
    {
    }

    /// <summary>Where the view takes typed text; null when it takes none.</summary>
    protected internal virtual SKRect? TextInputArea => null;

    /// <summary>What the Tab key reaches at and below this view, in the order of painting.</summary>
    internal List<View> TabStops()
    {
        var stops = new List<View>();
        Collect(this);
        return stops;

        void Collect(View view)
        {
            if (!view.IsActive || !view.Visible) return;
            if (view.Focusable) stops.Add(view);
            foreach (var child in view.TabChildren) Collect(child);
        }
    }

    /// <summary>Where the Tab key looks for stops.</summary>
    private protected virtual IReadOnlyList<View> TabChildren => _children;

    /// <summary>A point of the stage in this view's coordinates.</summary>
    public Vector2 FromStage(Vector2 point)
    {
        var mapped = StageMatrix().Invert().MapPoint(point.X, point.Y);
        return new Vector2(mapped.X, mapped.Y);
    }

    /// <summary>A point of this view in the stage's coordinates.</summary>
    public Vector2 ToStage(Vector2 point)
    {
        var mapped = StageMatrix().MapPoint(point.X, point.Y);
        return new Vector2(mapped.X, mapped.Y);
    }

    internal Vector2 MiddleOnStage => ToStage(new Vector2(Size.Width, Size.Height) / 2);

    public bool Contains(Vector2 local) =>
        local.X >= 0 && local.Y >= 0 && local.X < Size.Width && local.Y < Size.Height;

    /// <summary>Whether the view lies inside another, or is it.</summary>
    public bool IsWithin(View other)
    {
        for (var view = this; view is not null; view = view.Parent)
            if (view == other)
                return true;
        return false;
    }

    /// <summary>The topmost view at a point of the parent that takes pointers.</summary>
    internal View? HitTest(Vector2 point)
    {
        if (!_active || !Visible || Alpha <= 0) return null;
        var local = new Vector2(point.X - Bounds.Left - Offset.X, point.Y - Bounds.Top - Offset.Y);
        if (!IsStraight)
        {
            if (!LocalMatrix().TryInvert(out var inverse)) return null;
            var mapped = inverse.MapPoint(point.X, point.Y);
            local = new Vector2(mapped.X, mapped.Y);
        }
        var inside = Contains(local);
        if (Clip && !inside) return null;
        for (var i = _children.Count - 1; i >= 0; i--)
            if (_children[i].HitTest(local) is { } hit)
                return hit;
        return inside && TakesPointer ? this : null;
    }

    private SKMatrix StageMatrix()
    {
        var matrix = LocalMatrix();
        for (var view = Parent; view is not null; view = view.Parent) matrix = view.LocalMatrix().PreConcat(matrix);
        return matrix;
    }
}
