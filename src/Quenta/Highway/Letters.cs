using Quenta.Platform;
using Quenta.Ui;
using SkiaSharp;

namespace Quenta.Highway;

/// <summary>Text on the highway: one bold, centered line. Parts in sup tags are small and raised, as in chord names.</summary>
internal static class Letters
{
    /// <summary>For frets and chord names.</summary>
    public static readonly TextStyle Fret = Look.TypeFret;

    /// <summary>For judgments.</summary>
    public static readonly TextStyle Word = Look.TypeStrong;

    public static readonly TextStyle Finger = Look.TypeLabel with { Weight = Look.WeightTitle };

    /// <summary>For small text on a note head.</summary>
    public static readonly TextStyle Mark = Look.TypeCaption with { Weight = Look.WeightTitle };

    private const float RaisedSize = .62f;
    private const float Raise = .36f;

    private static readonly Dictionary<TextStyle, TextPen> Pens = [];

    /// <summary>The sign for a sharp, or for a flat if the value is negative.</summary>
    public static string Sign(int alter) => alter > 0 ? "♯" : "♭";

    public static float Measure(string text, TextStyle style) => Write(null, text, 0, 0, style, default);

    public static void Draw(SKCanvas canvas, string text, float x, float baseline, TextStyle style, SKColor color) =>
        Write(canvas, text, x - Measure(text, style) / 2, baseline, style, color);

    private static float Write(SKCanvas? canvas, string text, float x, float baseline, TextStyle style, SKColor color)
    {
        var start = x;
        var isRaised = false;
        foreach (var part in text.Replace("</sup>", "<sup>").Split("<sup>"))
        {
            var pen = PenOf(isRaised ? style with { Size = style.Size * RaisedSize } : style);
            if (canvas is not null) pen.Write(canvas, part, x, isRaised ? baseline - style.Size * Raise : baseline, color);
            x += pen.Width(part);
            isRaised = !isRaised;
        }
        return x - start;
    }

    private static TextPen PenOf(TextStyle style) => Pens.TryGetValue(style, out var pen) ? pen : Pens[style] = new TextPen(style);
}
