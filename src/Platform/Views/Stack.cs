using SkiaSharp;

namespace Quenta.Platform;

public enum Align
{
    Start,
    Center,
    End,
    Stretch,
}

public enum Justify
{
    Start,
    Center,
    End,
    Between,
}

/// <summary>Children side by side.</summary>
public class Row : Stack
{
    protected sealed override bool IsRow => true;
}

/// <summary>Children one below the other.</summary>
public class Column : Stack
{
    protected sealed override bool IsRow => false;
}

/// <summary>Lines its children up; their anchors and positions are not used, their margins and <see cref="View.Grow"/> are.</summary>
public abstract class Stack : View
{
    private float _gap;
    private Edges _padding;
    private Align _align;
    private Justify _justify;

    /// <summary>Space between two children.</summary>
    public float Gap { get => _gap; set => Change(ref _gap, value); }

    public Edges Padding { get => _padding; set => Change(ref _padding, value); }

    /// <summary>Across the line: where children stand that are smaller than it.</summary>
    public Align Align { get => _align; set => Change(ref _align, value); }

    /// <summary>Along the line: where children stand when space is left and none grows.</summary>
    public Justify Justify { get => _justify; set => Change(ref _justify, value); }

    protected abstract bool IsRow { get; }

    protected override SKSize MeasureContent(float maxWidth)
    {
        var inner = maxWidth - _padding.Horizontal;
        float along = 0, across = 0;
        var count = 0;
        foreach (var child in Children)
        {
            if (!child.Active) continue;
            var size = child.Measure(Math.Max(0, inner - (IsRow ? along + count * _gap : 0) - child.Margin.Horizontal));
            along += Along(size) + Along(child.Margin);
            across = Math.Max(across, Across(size) + Across(child.Margin));
            count++;
        }
        along += Math.Max(0, count - 1) * _gap;
        return IsRow
            ? new SKSize(along + _padding.Horizontal, across + _padding.Vertical)
            : new SKSize(across + _padding.Horizontal, along + _padding.Vertical);
    }

    protected override void LayoutChildren()
    {
        var width = Size.Width - _padding.Horizontal;
        var space = IsRow ? width : Size.Height - _padding.Vertical;
        var breadth = IsRow ? Size.Height - _padding.Vertical : width;
        float used = 0, grow = 0;
        var count = 0;
        foreach (var child in Children)
        {
            if (!child.Active) continue;
            used += Along(child.Margin) + (child.Grow > 0 ? 0 : Along(Wanted(child, width, used + count * _gap)));
            grow += child.Grow;
            count++;
        }
        var left = Math.Max(0, space - used - Math.Max(0, count - 1) * _gap);
        var gap = _gap + (_justify == Justify.Between && grow == 0 && count > 1 ? left / (count - 1) : 0);
        var at = (IsRow ? _padding.Left : _padding.Top) + (grow > 0 ? 0 : _justify switch
        {
            Justify.Center => left / 2,
            Justify.End => left,
            _ => 0,
        });
        used = 0;
        count = 0;
        foreach (var child in Children)
        {
            if (!child.Active) continue;
            var length = child.Grow > 0 ? left * child.Grow / grow : Along(Wanted(child, width, used + count * _gap));
            used += Along(child.Margin) + (child.Grow > 0 ? 0 : length);
            count++;
            var size = child.Measure(IsRow ? length : width - child.Margin.Horizontal);
            var free = breadth - Across(child.Margin);
            var depth = _align == Align.Stretch && float.IsNaN(IsRow ? child.Height : child.Width) ? free : Math.Min(Across(size), Math.Max(free, 0));
            var side = (IsRow ? _padding.Top + child.Margin.Top : _padding.Left + child.Margin.Left) + _align switch
            {
                Align.Center => (free - depth) / 2,
                Align.End => free - depth,
                _ => 0,
            };
            at += IsRow ? child.Margin.Left : child.Margin.Top;
            child.Place(IsRow ? SKRect.Create(at, side, length, depth) : SKRect.Create(side, at, depth, length));
            at += length + gap + (IsRow ? child.Margin.Right : child.Margin.Bottom);
        }
    }

    private SKSize Wanted(View child, float width, float before) =>
        child.Measure(Math.Max(0, width - child.Margin.Horizontal - (IsRow ? before : 0)));

    private float Along(SKSize size) => IsRow ? size.Width : size.Height;

    private float Across(SKSize size) => IsRow ? size.Height : size.Width;

    private float Along(Edges edges) => IsRow ? edges.Horizontal : edges.Vertical;

    private float Across(Edges edges) => IsRow ? edges.Vertical : edges.Horizontal;

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        InvalidateLayout();
    }
}
