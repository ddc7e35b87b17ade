/*
 * Shows how rows and columns share space, with plain patches that fill whatever size the layout
 * gives them.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Gallery.Pages;

public static class Layout
{
    /// <summary>
    /// The first row is 120 high and the second grows into the rest. At 1280 across, its growing
    /// patches share 960 as 320 and 640.
    /// </summary>
    public static View RowsAndColumns() => new Column
    {
        Anchor = Anchor.Fill, Padding = 40, Gap = 20, Align = Align.Stretch,
        Children =
        [
            new Row { Gap = 20, Height = 120, Align = Align.Stretch, Children = [new Patch { Grow = 1 }, new Patch { Grow = 2 }, new Patch { Width = 200 }] },
            new Row { Gap = 20, Grow = 1, Justify = Justify.Between, Align = Align.Center, Children = [new Patch { Width = 100, Height = 100 }, new Patch { Width = 100, Height = 200 }] },
        ],
    };

    private sealed class Patch : View
    {
        protected override void Draw(SKCanvas canvas)
        {
            using var paint = new SKPaint { Color = new SKColor(0x60, 0x6B, 0xFF), IsAntialias = true };
            canvas.DrawRoundRect(SKRect.Create(Size), 12, 12, paint);
        }
    }
}
