using System.Numerics;
using SkiaSharp;

namespace Quenta.Platform;

// Where a view stands. Layout runs before painting, and only where something changed.
public partial class View
{
    private Anchor _anchor = Anchor.TopLeft;
    private Vector2? _pivot;
    private Edges _margin;
    private float _x, _y, _grow;
    private float _width = float.NaN, _height = float.NaN, _maxWidth = float.PositiveInfinity;
    private bool _layoutIsDirty = true;
    private float _measuredFor = float.NaN;
    private SKSize _measured;

    public Anchor Anchor { get => _anchor; set => SetLayout(ref _anchor, value); }

    /// <summary>The point of the view that is placed at the anchor, in shares of its size. By default the one that matches the anchor.</summary>
    public Vector2 Pivot { get => _pivot ?? _anchor.NaturalPivot; set => SetLayout(ref _pivot, value); }

    /// <summary>Distance of the pivot from the anchor, to the right.</summary>
    public float X { get => _x; set => SetLayout(ref _x, value); }

    /// <summary>Distance of the pivot from the anchor, downwards.</summary>
    public float Y { get => _y; set => SetLayout(ref _y, value); }

    /// <summary>Not a number (the default): as wide as the content. Without effect where the anchor stretches.</summary>
    public float Width { get => _width; set => SetLayout(ref _width, value); }

    /// <summary>Not a number (the default): as high as the content. Without effect where the anchor stretches.</summary>
    public float Height { get => _height; set => SetLayout(ref _height, value); }

    public float MaxWidth { get => _maxWidth; set => SetLayout(ref _maxWidth, value); }

    /// <summary>Space kept free around the view.</summary>
    public Edges Margin { get => _margin; set => SetLayout(ref _margin, value); }

    /// <summary>Share of the space left over in a row or column that this view takes.</summary>
    public float Grow { get => _grow; set => SetLayout(ref _grow, value); }

    /// <summary>Place and size in the parent, after layout.</summary>
    public SKRect Bounds { get; private set; }

    public SKSize Size => Bounds.Size;

    /// <summary>Has the layout of this view done again before the next painting.</summary>
    public void InvalidateLayout()
    {
        for (var view = this; view is not null; view = view.Parent)
        {
            view._measuredFor = float.NaN;
            view.Repaint();
            if (view._layoutIsDirty && view != this) break;
            view._layoutIsDirty = true;
        }
    }

    /// <summary>Size that the view wants, its own width and height counted, at most so wide.</summary>
    public SKSize Measure(float maxWidth)
    {
        maxWidth = Math.Min(maxWidth, _maxWidth);
        if (_measuredFor.Equals(maxWidth)) return _measured;
        var size = new SKSize(_width, _height);
        if (float.IsNaN(_width) || float.IsNaN(_height))
        {
            var content = MeasureContent(float.IsNaN(_width) ? maxWidth : _width);
            if (float.IsNaN(_width)) size.Width = Math.Min(content.Width, maxWidth);
            if (float.IsNaN(_height)) size.Height = content.Height;
        }
        _measuredFor = maxWidth;
        return _measured = size;
    }

    /// <summary>Size of the content when at most so wide. By default the children that don't stretch are enclosed.</summary>
    protected virtual SKSize MeasureContent(float maxWidth)
    {
        var size = SKSize.Empty;
        foreach (var child in _children)
        {
            if (!child._active) continue;
            var wanted = child.Measure(maxWidth);
            if (!child._anchor.StretchesX) size.Width = Math.Max(size.Width, Math.Abs(child._x) + wanted.Width);
            if (!child._anchor.StretchesY) size.Height = Math.Max(size.Height, Math.Abs(child._y) + wanted.Height);
        }
        return size;
    }

    /// <summary>Places the children, by default each by its anchor. The own size is known.</summary>
    protected virtual void LayoutChildren()
    {
        foreach (var child in _children)
            if (child._active)
                child.Place(child.BoundsByAnchor(Size));
    }

    /// <summary>Sets a child's place and lays it out; for <see cref="LayoutChildren"/> of the parent.</summary>
    protected internal void Place(SKRect bounds)
    {
        if (bounds.Size != Bounds.Size) _layoutIsDirty = true;
        Bounds = bounds;
        if (!_layoutIsDirty) return;
        _layoutIsDirty = false;
        LayoutChildren();
    }

    protected SKRect BoundsByAnchor(SKSize parent)
    {
        var left = _anchor.MinX * parent.Width;
        var top = _anchor.MinY * parent.Height;
        var pivot = Pivot;
        var width = _anchor.StretchesX ? _anchor.MaxX * parent.Width - left - _margin.Horizontal : float.NaN;
        var height = _anchor.StretchesY ? _anchor.MaxY * parent.Height - top - _margin.Vertical : float.NaN;
        if (float.IsNaN(width) || float.IsNaN(height))
        {
            var wanted = float.IsNaN(width) || !float.IsNaN(_height)
                ? Measure(parent.Width)
                : new SKSize(width, MeasureContent(width).Height);
            if (float.IsNaN(width)) width = wanted.Width;
            if (float.IsNaN(height)) height = wanted.Height;
        }
        var x = _anchor.StretchesX ? left + _margin.Left + _x : left + _x - pivot.X * width
            + (1 - pivot.X) * _margin.Left - pivot.X * _margin.Right;
        var y = _anchor.StretchesY ? top + _margin.Top + _y : top + _y - pivot.Y * height
            + (1 - pivot.Y) * _margin.Top - pivot.Y * _margin.Bottom;
        return SKRect.Create(x, y, width, height);
    }

    private void SetLayout<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        InvalidateLayout();
    }
}
