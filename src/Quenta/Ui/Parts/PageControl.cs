/*
 * Paints a row of dots for a page count fixed at construction, and highlights the one chosen
 * through SetActivePage.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Ui;

/// <summary>One dot per page; the current one is bright.</summary>
public sealed class PageControl : View
{
    private const float Gap = 2 * Look.SizeTail;

    public PageControl(int numberOfPages)
    {
        this.numberOfPages = numberOfPages;
        Width = numberOfPages * Gap;
        Height = Look.SizeTail;
    }

    public int numberOfPages { get; }

    public int selectedIndex { get; private set; }

    /// <summary>An index beyond the last page selects the last one.</summary>
    public void SetActivePage(int index)
    {
        // The inner Max keeps the upper limit at 0 when there are no pages, because Clamp throws
        // if the maximum is below the minimum.
        selectedIndex = Math.Clamp(index, 0, Math.Max(0, numberOfPages - 1));
        Repaint();
    }

    protected override void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < numberOfPages; i++)
        {
            paint.Color = i == selectedIndex ? Look.TextMain : Look.StringStill;
            // The half step centers each dot in its own slot of width Gap.
            canvas.DrawCircle((i + .5f) * Gap, Size.Height / 2, Look.SizeTail / 2, paint);
        }
    }
}
