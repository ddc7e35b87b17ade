using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

// Pointer and key events of a view.
public partial class View
{
    private const double TimeToCome = .3;

    private double _trapsSince;

    /// <summary>Off: clicks pass through to the views behind; children still get theirs.</summary>
    public bool TakesPointer { get; set; }

    /// <summary>The Tab key can reach it.</summary>
    public bool Focusable { get; set; }

    /// <summary>While it is visible, only this view and its children get keys: those below a popup get none.</summary>
    public bool TrapsFocus
    {
        get;
        set
        {
            if (value && !field) _trapsSince = FrameTime.Now;
            field = value;
        }
    }

    /// <summary>It has just opened over the page, so a press was probably meant for the view below.</summary>
    internal bool IsComing => TrapsFocus && FrameTime.Now - _trapsSince < TimeToCome;

    public bool HasFocus => Stage?.Focused == this;

    /// <summary>Whether it takes pointers at this point, for views that leave a part of their area to the views behind.</summary>
    protected virtual bool TakesPointerAt(Vector2 local) => TakesPointer;

    /// <summary>A pointer went down here. Return true to get its moves and its release, false to pass it on to the parent.</summary>
    protected internal virtual bool OnPointerDown(Pointer pointer) => TakesPointer;

    protected internal virtual void OnPointerMove(Pointer pointer)
    {
    }

    /// <summary>The pointer was released, perhaps outside the view. <see cref="Pointer.IsCanceled"/> is true if another view took it.</summary>
    protected internal virtual void OnPointerUp(Pointer pointer)
    {
    }

    /// <summary>
    /// A pointer went down on a child, or moved while a child has it. Return true to take it from the child, as a list does when it
    /// is dragged.
    /// </summary>
    protected internal virtual bool OnPointerSteal(Pointer pointer) => false;

    /// <summary>The mouse has entered or left the view.</summary>
    protected internal virtual void OnHover(bool over)
    {
    }

    /// <summary>
    /// The wheel turned, in pixels; positive is right and down. Return true if the view used it, false to pass it on to the parent.
    /// </summary>
    protected internal virtual bool OnWheel(Vector2 distance) => false;

    /// <summary>
    /// A key was pressed. The view in focus and its parents are asked first, then all others from the topmost down. Return true if
    /// the view used it.
    /// </summary>
    protected internal virtual bool OnKey(KeyPress key) => false;

    /// <summary>A key that this view has used was released, or the window has lost the focus.</summary>
    protected internal virtual void OnKeyUp(KeyPress key)
    {
    }

    /// <summary>Text was typed while this view has the focus.</summary>
    protected internal virtual void OnText(string text)
    {
    }

    /// <summary>Text that an input method is still composing; empty at the end of the composition.</summary>
    protected internal virtual void OnComposition(string text)
    {
    }

    protected internal virtual void OnFocusChanged(bool focused)
    {
    }

    /// <summary>A view inside this one got the focus by keyboard: scroll it into sight.</summary>
    protected internal virtual void OnReveal(View inner)
    {
    }

    /// <summary>The area where the view takes typed text; null if it takes none.</summary>
    protected internal virtual SKRect? TextInputArea => null;

    /// <summary>The views that the Tab key reaches in this view, in painting order.</summary>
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

    /// <summary>The children to search for tab stops.</summary>
    private protected virtual IReadOnlyList<View> TabChildren => _children;

    /// <summary>Converts a point from stage coordinates to this view's coordinates.</summary>
    public Vector2 FromStage(Vector2 point)
    {
        var mapped = StageMatrix().Invert().MapPoint(point.X, point.Y);
        return new Vector2(mapped.X, mapped.Y);
    }

    /// <summary>Converts a point from this view's coordinates to stage coordinates.</summary>
    public Vector2 ToStage(Vector2 point)
    {
        var mapped = StageMatrix().MapPoint(point.X, point.Y);
        return new Vector2(mapped.X, mapped.Y);
    }

    internal Vector2 MiddleOnStage => ToStage(new Vector2(Size.Width, Size.Height) / 2);

    public bool Contains(Vector2 local) =>
        local.X >= 0 && local.Y >= 0 && local.X < Size.Width && local.Y < Size.Height;

    /// <summary>Whether this view is the other one, or inside it.</summary>
    public bool IsWithin(View other)
    {
        for (var view = this; view is not null; view = view.Parent)
            if (view == other)
                return true;
        return false;
    }

    /// <summary>The topmost view that takes pointers at this point of the parent.</summary>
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
        return inside && TakesPointerAt(local) ? this : null;
    }

    private SKMatrix StageMatrix()
    {
        var matrix = LocalMatrix();
        for (var view = Parent; view is not null; view = view.Parent) matrix = view.LocalMatrix().PreConcat(matrix);
        return matrix;
    }
}
