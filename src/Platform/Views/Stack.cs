using SkiaSharp;

namespace Quenta.Platform;

public enum Align
{
    Start,
    Center,
    End,
    Stretch,
}

internal static class Aligned
{
    /// <summary>The fraction of the free space that comes before the aligned view.</summary>
    public static float ShareBefore(this Align align) => align switch { Align.Center => .5f, Align.End => 1, _ => 0 };
}

public enum Justify
{
    Start,
    Center,
    End,
    Between,
}

/// <summary>Places its children side by side.</summary>
public class Row : Stack
{
    protected sealed override bool IsRow => true;
}

/// <summary>Places its children one below the other.</summary>
public class Column : Stack
{
    protected sealed override bool IsRow => false;
}

/// <summary>Places its children in a line. It uses their margins and <see cref="View.Grow"/>, but not their anchors and positions.</summary>
public abstract class Stack : View
{
    public float Gap { get; set => Change(ref field, value); }

    public Edges Padding { get; set => Change(ref field, value); }

    /// <summary>Where children go that are smaller than the line, across its direction.</summary>
    public Align Align { get; set => Change(ref field, value); }

    /// <summary>Where children go along the line if there is space left and none of them grows.</summary>
    public Justify Justify { get; set => Change(ref field, value); }

    protected abstract bool IsRow { get; }

    protected override SKSize MeasureContent(float maxWidth)
    {
        var width = Math.Max(0, maxWidth - Padding.Horizontal);
        Share(width, 0);
        float along = 0, across = 0;
        var count = 0;
        foreach (var child in Items)
        {
            if (!child.Active) continue;
            var size = child.Measure(IsRow ? child.LineLength : width - child.Margin.Horizontal);
            along += Along(size) + Along(child.Margin);
            across = Math.Max(across, Across(size) + Across(child.Margin));
            count++;
        }
        along += Math.Max(0, count - 1) * Gap;
        return IsRow
            ? new SKSize(along + Padding.Horizontal, across + Padding.Vertical)
            : new SKSize(across + Padding.Horizontal, along + Padding.Vertical);
    }

    protected override void LayoutChildren()
    {
        var width = Math.Max(0, Size.Width - Padding.Horizontal);
        var height = Math.Max(0, Size.Height - Padding.Vertical);
        var (left, count) = Share(width, height);
        var gap = Gap + (Justify == Justify.Between && count > 1 ? left / (count - 1) : 0);
        var at = (IsRow ? Padding.Left : Padding.Top) + Justify switch
        {
            Justify.Center => left / 2,
            Justify.End => left,
            _ => 0,
        };
        foreach (var child in Items)
        {
            if (!child.Active) continue;
            var length = child.LineLength;
            var free = Math.Max(0, (IsRow ? height : width) - Across(child.Margin));
            var depth = Align == Align.Stretch && float.IsNaN(IsRow ? child.Height : child.Width)
                ? IsRow ? free : Math.Min(free, child.MaxWidth)
                : Across(child.Measure(IsRow ? length : free));
            var side = (IsRow ? Padding.Top + child.Margin.Top : Padding.Left + child.Margin.Left) + (free - depth) * Align.ShareBefore();
            at += IsRow ? child.Margin.Left : child.Margin.Top;
            child.Place(IsRow ? SKRect.Create(at, side, length, depth) : SKRect.Create(side, at, depth, length));
            at += length + gap + (IsRow ? child.Margin.Right : child.Margin.Bottom);
        }
    }

    /// <summary>Sets every child's length along the line, those that don't grow first. Returns the space left, and the number of children.</summary>
    private (float Left, int Count) Share(float width, float height)
    {
        float left = IsRow ? width : height, grow = 0;
        var count = 0;
        foreach (var child in Items)
        {
            if (!child.Active) continue;
            left -= Along(child.Margin) + (count > 0 ? Gap : 0);
            grow += child.Grow;
            count++;
        }
        foreach (var child in Items)
        {
            if (!child.Active || child.Grow > 0) continue;
            child.LineLength = Along(child.Measure(Math.Max(0, IsRow ? left : width - child.Margin.Horizontal)));
            left -= child.LineLength;
        }
        left = Math.Max(0, left);
        if (grow == 0) return (left, count);
        foreach (var child in Items)
            if (child.Active && child.Grow > 0)
                child.LineLength = left * child.Grow / grow;
        return (0, count);
    }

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
