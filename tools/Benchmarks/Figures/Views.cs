/*
 * Times three parts of a frame for a column of 200 rows with 9 tiles each: steps without a change,
 * steps after one tile's width is set, and painting into a bitmap. All three share one stage, so
 * building the tree isn't measured.
 */
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Benchmarks.Figures;

public static class Views
{
    /// <summary>2,000 views, 300 of them on the screen.</summary>
    public static void ScreenAtRest()
    {
        using var headless = new Headless();
        var column = headless.Stage.Scenes.Add(new Column { Width = 1280, Gap = 2 });
        for (var row = 0; row < 200; row++)
        {
            var line = column.Add(new Row { Gap = 2 });
            for (var tile = 0; tile < 9; tile++) line.Add(new Tile { Width = 140, Height = 22 });
        }
        using var bitmap = new SKBitmap(headless.Width, headless.Height);
        using var canvas = new SKCanvas(bitmap);
        Measure.Run("steps and layout of a frame in which nothing changes", () => headless.Step());
        Measure.Run("the same while one view changes its size", () =>
        {
            // The width is 139 for an even count and 140 for an odd one, so it changes only when
            // the count's parity does.
            column.Children[0].Children[0].Width = 139 + FrameTime.Count % 2;
            headless.Step();
        });
        Measure.Run("painting", () => headless.Stage.Render(canvas), 300);
    }

    private sealed class Tile : View
    {
        private static readonly SKPaint Paint = new() { Color = SKColors.SteelBlue, IsAntialias = true };

        private int _frames;

        protected override void OnStep() => _frames++;

        protected override void Draw(SKCanvas canvas) => canvas.DrawRoundRect(SKRect.Create(Size), 4, 4, Paint);
    }
}
