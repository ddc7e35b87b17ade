using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

// Size and position. Layout runs before painting, and only for what has changed.
public partial class View
{
    private Anchor _anchor = Anchor.TopLeft;
    private Vector2? _pivot;
    private Edges _margin;
    private float _x, _y, _grow;
    private float _width = float.NaN, _height = float.NaN, _maxWidth = float.PositiveInfinity;
    private bool _layoutIsDirty = true;
    private float _measuredFor = float.NaN;
    private SKSize _content;

    public Anchor Anchor { get => _anchor; set => SetLayout(ref _anchor, value); }

    /// <summary>The point of the view that is placed at the anchor, in fractions of its size. By default it matches the anchor.</summary>
    public Vector2 Pivot { get => _pivot ?? _anchor.NaturalPivot; set => SetLayout(ref _pivot, value); }

    /// <summary>Distance of the pivot from the anchor, to the right.</summary>
    public float X { get => _x; set => SetLayout(ref _x, value); }

    /// <summary>Distance of the pivot from the anchor, down.</summary>
    public float Y { get => _y; set => SetLayout(ref _y, value); }

    /// <summary>NaN (the default): as wide as the content. No effect if the anchor stretches.</summary>
    public float Width { get => _width; set => SetLayout(ref _width, value); }

    /// <summary>NaN (the default): as high as the content. No effect if the anchor stretches.</summary>
    public float Height { get => _height; set => SetLayout(ref _height, value); }

    public float MaxWidth { get => _maxWidth; set => SetLayout(ref _maxWidth, value); }

    /// <summary>Space kept free around the view.</summary>
    public Edges Margin { get => _margin; set => SetLayout(ref _margin, value); }

    /// <summary>This view's share of the free space in a row or column.</summary>
    public float Grow { get => _grow; set => SetLayout(ref _grow, value); }

    /// <summary>Position and size in the parent, after layout.</summary>
    public SKRect Bounds { get; private set; }

    public SKSize Size => Bounds.Size;

    /// <summary>Set by <see cref="Stack"/> during layout.</summary>
    internal float LineLength { get; set; }

    /// <summary>The children, for loops that make no garbage.</summary>
    private protected List<View> Items => _children;

    /// <summary>Updates the layout of this view's content before the next painting.</summary>
    public void InvalidateLayout()
    {
        Stage?.Stir();
        for (var view = this; view is not null; view = view.Parent)
        {
            view._measuredFor = float.NaN;
            view._layoutIsDirty = true;
            view._picture?.Drop();
        }
    }

    /// <summary>The size that the view wants if it is offered this width. Its own width and height are included.</summary>
    public SKSize Measure(float offered)
    {
        var hasWidth = !float.IsNaN(_width);
        var hasHeight = !float.IsNaN(_height);
        if (hasWidth && hasHeight) return new SKSize(_width, _height);
        var content = ContentAt(hasWidth ? _width : Math.Min(offered, _maxWidth));
        return new SKSize(hasWidth ? _width : content.Width, hasHeight ? _height : content.Height);
    }

    /// <summary>The size of the content within this width. By default it encloses the children that don't stretch.</summary>
    protected virtual SKSize MeasureContent(float maxWidth)
    {
        var size = SKSize.Empty;
        foreach (var child in _children)
        {
            if (!child._active) continue;
            var wanted = child.Measure(maxWidth);
            if (!child._anchor.StretchesX) size.Width = Math.Max(size.Width, Math.Abs(child._x) + wanted.Width + child._margin.Horizontal);
            if (!child._anchor.StretchesY) size.Height = Math.Max(size.Height, Math.Abs(child._y) + wanted.Height + child._margin.Vertical);
        }
        return size;
    }

    /// <summary>Places the children, by default each one by its anchor. This view's size is already set.</summary>
    protected virtual void LayoutChildren()
    {
        foreach (var child in _children)
            if (child._active)
                child.Place(child.BoundsByAnchor(Size));
    }

    /// <summary>Sets a child's bounds and lays it out; for <see cref="LayoutChildren"/> of the parent.</summary>
    protected internal void Place(SKRect bounds)
    {
        if (bounds.Size != Bounds.Size)
        {
            _layoutIsDirty = true;
            _picture?.Drop();
        }
        Bounds = bounds;
        if (!_layoutIsDirty) return;
        _layoutIsDirty = false;
        try
        {
            LayoutChildren();
        }
        catch (Exception error)
        {
            ErrorLog.Write($"{Name} can't be laid out", error);
        }
    }

    private protected bool NeedsLayout => _layoutIsDirty;

    private SKSize ContentAt(float offered)
    {
        // Content that didn't fill the offered width keeps its size for every width that isn't smaller.
        if (offered <= _measuredFor && offered >= _content.Width) return _content;
        _content = MeasureContent(offered);
        _content.Width = Math.Min(_content.Width, offered);
        _measuredFor = offered;
        return _content;
    }

    private SKRect BoundsByAnchor(SKSize parent)
    {
        var pivot = Pivot;
        var width = _anchor.StretchesX ? Math.Max(0, (_anchor.MaxX - _anchor.MinX) * parent.Width - _margin.Horizontal) : _width;
        var height = _anchor.StretchesY ? Math.Max(0, (_anchor.MaxY - _anchor.MinY) * parent.Height - _margin.Vertical) : _height;
        if (float.IsNaN(width)) width = Measure(Math.Max(0, parent.Width - _margin.Horizontal)).Width;
        if (float.IsNaN(height)) height = ContentAt(width).Height;
        var x = _anchor.StretchesX ? _margin.Left : (1 - pivot.X) * _margin.Left - pivot.X * (_margin.Right + width);
        var y = _anchor.StretchesY ? _margin.Top : (1 - pivot.Y) * _margin.Top - pivot.Y * (_margin.Bottom + height);
        return SKRect.Create(_anchor.MinX * parent.Width + _x + x, _anchor.MinY * parent.Height + _y + y, width, height);
    }

    // The parent places this view again. The layout inside changes only if the size does.
    private void SetLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Parent?.InvalidateLayout();
    }
}
