using SkiaSharp;

namespace Quenta.Platform;

/// <summary>Scrolls one view that is longer than the visible area. For many similar rows, <see cref="VirtualList"/> is faster.</summary>
public class ScrollView : Scroller
{
    /// <summary>The scrolled view: as wide as the scroll view (or as high, if horizontal), and as long as it needs.</summary>
    public View? Content
    {
        get;
        set
        {
            field?.Destroy();
            field = value;
            if (value is null) return;
            value.Anchor = Anchor.Fill;
            Pane.Add(value);
        }
    }

    protected override SKSize MeasureContent(float maxWidth) => Content?.Measure(maxWidth) ?? default;

    protected override float MeasureLength(SKSize size) => Content is not { Active: true } content ? 0
        : Horizontal ? content.Measure(float.PositiveInfinity).Width
        : content.Measure(size.Width).Height;
}
