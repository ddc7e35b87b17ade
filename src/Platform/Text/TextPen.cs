using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// Writes short texts directly on a canvas, such as the numbers on notes. It keeps the glyphs, so that a text that repeats
/// thousands of times a second makes no garbage. It supports neither tags nor line breaks.
/// </summary>
public sealed class TextPen(TextStyle style)
{
    private const int Most = 1024;

    private readonly Dictionary<string, (SKTextBlob? Letters, float Width)> _written = [];
    private readonly SKPaint _paint = new() { IsAntialias = true };

    public TextStyle Style { get; } = style;

    /// <summary>Height of a capital letter or a digit.</summary>
    public float CapHeight { get; } = Fonts.Find(style.Font, style.Weight).CapHeight * style.Size;

    public float Width(string text) => Find(text).Width;

    /// <summary>Writes with the baseline at y. Align says whether x is the start, the middle or the end of the text.</summary>
    public void Write(SKCanvas canvas, string text, float x, float y, SKColor color, Align align = Align.Start)
    {
        var (letters, width) = Find(text);
        if (letters is null) return;
        _paint.Color = color;
        canvas.DrawText(letters, x - width * align.ShareBefore(), y, _paint);
    }

    /// <summary>Writes with the middle of the text at this point.</summary>
    public void WriteCentered(SKCanvas canvas, string text, float x, float y, SKColor color) =>
        Write(canvas, text, x, y + CapHeight / 2, color, Align.Center);

    /// <summary>How far the visible middle is to the right of the text's middle, for example with a 1 at the start.</summary>
    public float Lean(string text)
    {
        var runs = new List<GlyphRun>();
        Shaper.Shape(text, 0, text.Length, new TextSpan(0, Style), runs);
        if (runs.Count == 0) return 0;
        var last = Ink(runs[^1], runs[^1].Glyphs[^1]);
        return (Ink(runs[0], runs[0].Glyphs[0]).Left - (runs[^1].Glyphs[^1].Width - last.Right)) / 2;

        SKRect Ink(GlyphRun run, Glyph glyph)
        {
            using var font = run.Face.Open(Style.Size, Style.Weight, Style.Italic);
            font.GetGlyphWidths([glyph.Id], out var bounds);
            bounds[0].Offset(glyph.Offset.X, 0);
            return bounds[0];
        }
    }

    private (SKTextBlob? Letters, float Width) Find(string text)
    {
        if (_written.TryGetValue(text, out var known)) return known;
        // The number of texts is limited, because a running clock, for example, never stops making new ones.
        if (_written.Count == Most) _written.Clear();
        var runs = new List<GlyphRun>();
        Shaper.Shape(text, 0, text.Length, new TextSpan(0, Style), runs);
        using var letters = new SKTextBlobBuilder();
        float x = 0;
        foreach (var run in runs) x = run.AddTo(letters, run.Start, run.End, x, 0);
        return _written[text] = (letters.Build(), x);
    }
}
