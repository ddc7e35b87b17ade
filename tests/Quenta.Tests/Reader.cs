using Quenta.Highway;
using Quenta.Platform;
using SkiaSharp;

namespace Quenta.Tests;

/// <summary>Reads the painted screen, as a player does: it finds texts wherever they are.</summary>
internal sealed class Reader
{
    private const int Margin = 2;

    /// <summary>Letters may start between two pixels, so their edges differ a little.</summary>
    private const double LeastMatch = .95;
    private const int Tolerance = 40;

    private readonly SKColor[] _pixels;
    private readonly int _width;

    public Reader(Headless stage)
    {
        using var screen = stage.Render();
        (_pixels, _width) = (screen.Pixels, screen.Width);
    }

    public SKColor this[float x, float y] => _pixels[(int)y * _width + (int)x];

    public static bool AreAlike(SKColor one, SKColor other) => Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue) < Tolerance;

    /// <summary>Which of these texts are written in this style and color, and where their middles are, from top to bottom.</summary>
    public List<(string Text, float X, float Y)> Find(TextStyle style, SKColor color, params IEnumerable<string> texts)
    {
        var isInk = Array.ConvertAll(_pixels, pixel => AreAlike(pixel, color));
        var found = new List<(string Text, float X, float Y)>();
        // Where several texts match, the best one is there.
        foreach (var (text, x, y, _) in texts.SelectMany(text => Match(text, style, isInk)).OrderByDescending(match => match.Share))
            if (!found.Exists(other => Math.Abs(other.X - x) < style.Size / 2 && Math.Abs(other.Y - y) < style.Size / 2))
                found.Add((text, x, y));
        return [.. found.OrderBy(match => match.Y)];
    }

    /// <summary>The row above a height that has the most pixels of a color, which is the middle of a note head.</summary>
    public int MiddleOf(SKColor color, int above) => Enumerable.Range(0, above * _width).Where(at => AreAlike(_pixels[at], color)).GroupBy(at => at / _width).MaxBy(row => row.Count())!.Key;

    private IEnumerable<(string Text, float X, float Y, double Share)> Match(string text, TextStyle style, bool[] isInk)
    {
        var (width, height) = ((int)Letters.Measure(text, style) + 2 * Margin, (int)style.Size + 2 * Margin);
        using var written = new SKBitmap(width, height);
        using (var canvas = new SKCanvas(written)) Letters.Draw(canvas, text, width / 2, height - 2 * Margin, style, SKColors.White);
        var shape = written.Pixels.Select((pixel, i) => (Place: i / width * _width + i % width, pixel.Alpha)).ToArray();
        var ink = shape.Where(pixel => pixel.Alpha == 255).Select(pixel => pixel.Place).ToArray();
        var ground = shape.Where(pixel => pixel.Alpha == 0).Select(pixel => pixel.Place).ToArray();
        for (var at = 0; at < isInk.Length - height * _width; at++)
        {
            if (!isInk[at + ink[ink.Length / 2]]) continue;
            var share = Math.Min(ink.Count(place => isInk[at + place]) / (double)ink.Length, ground.Count(place => !isInk[at + place]) / (double)ground.Length);
            if (share > LeastMatch) yield return (text, at % _width + width / 2, at / _width + height / 2f, share);
        }
    }
}
