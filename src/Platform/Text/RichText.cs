using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>
/// Text with tags: color, size, b, i, font-weight, mspace, voffset, mark, sub, sup, align, br. A tag that is never closed applies
/// to the end of the text. A closing tag without an opening one does nothing, and anything else in angle brackets is plain text.
/// </summary>
public static partial class RichText
{
    /// <summary>Design pixels per interface unit. Plain numbers in tags are in these units: a screen is 375 of them high.</summary>
    private const float Unit = 1.92f;

    // An invisible character that keeps a bracket from opening a tag.
    private const char Guard = '\u2060';

    /// <summary>Makes text from outside (names, titles, input) appear exactly as written.</summary>
    public static string Escape(string? text) => text?.Replace("<", "<" + Guard) ?? "";

    /// <summary>The text without its tags.</summary>
    public static string Plain(string text) => Parse(text, new TextSpan(0, new TextStyle(1))).Text;

    internal static (string Text, List<TextSpan> Spans) Parse(string source, TextSpan plain)
    {
        if (!source.Contains('<')) return (source, [plain]);
        var text = new StringBuilder();
        var spans = new List<TextSpan> { plain };
        var open = new List<(string Name, string Value)>();
        var done = 0;
        foreach (Match tag in Tag().Matches(source))
        {
            Append(tag.Index);
            done = tag.Index + tag.Length;
            var name = tag.Groups["name"].Value.ToLowerInvariant();
            if (name == "br")
            {
                text.Append('\n');
                continue;
            }
            if (tag.Groups["close"].Length == 0) open.Add((name, tag.Groups["value"].Value.Trim('"', ' ')));
            else if (open.FindLastIndex(other => other.Name == name) is var last and >= 0) open.RemoveAt(last);
            if (spans[^1].Start == text.Length) spans.RemoveAt(spans.Count - 1);
            var span = plain with { Start = text.Length };
            foreach (var (opened, value) in open) span = Apply(span, opened, value, plain.Size);
            spans.Add(span);
        }
        Append(source.Length);
        return (text.ToString(), spans);

        void Append(int end)
        {
            foreach (var letter in source.AsSpan(done, end - done))
                if (letter != Guard)
                    text.Append(letter);
        }
    }

    private static TextSpan Apply(TextSpan span, string tag, string value, float whole) => tag switch
    {
        "color" => span with { Color = ParseColor(value) ?? span.Color },
        "mark" => span with { Mark = ParseColor(value) ?? default },
        "size" => span with { Size = ParseLength(value, whole) ?? span.Size },
        "b" => span with { Weight = Math.Max(span.Weight, 800) },
        "i" => span with { Italic = true },
        "font-weight" => span with { Weight = int.TryParse(value, out var weight) ? weight : span.Weight },
        "mspace" => span with { Cell = ParseLength(value, span.Size) ?? 0 },
        "voffset" => span with { Raise = ParseLength(value, span.Size) ?? 0 },
        "sub" => span with { Size = span.Size * .62f, Raise = span.Raise - span.Size * .12f },
        "sup" => span with { Size = span.Size * .62f, Raise = span.Raise + span.Size * .36f },
        "align" => span with
        {
            Align = value.ToLowerInvariant() switch { "left" => Align.Start, "center" => Align.Center, "right" => Align.End, _ => null },
        },
        _ => span,
    };

    // "24" is in interface units; "80%" and "0.5em" are relative to the type size.
    private static float? ParseLength(string text, float size)
    {
        var (digits, scale) = text.EndsWith('%') ? (text[..^1], size / 100)
            : text.EndsWith("em", StringComparison.OrdinalIgnoreCase) ? (text[..^2], size)
            : (text, Unit);
        return float.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number * scale : null;
    }

    private static SKColor? ParseColor(string text)
    {
        // Tags use RRGGBBAA, but the parser expects AARRGGBB.
        if (text.Length == 9 && text[0] == '#') text = "#" + text[7..] + text[1..7];
        return text.ToLowerInvariant() switch
        {
            "white" => SKColors.White,
            "black" => SKColors.Black,
            // Pure red is hard to read on a dark background.
            "red" => new SKColor(0xFFFF5555),
            "green" => SKColors.Green,
            "blue" => SKColors.Blue,
            "yellow" => SKColors.Yellow,
            "orange" => SKColors.Orange,
            "purple" => SKColors.Purple,
            "grey" or "gray" => SKColors.Gray,
            _ => SKColor.TryParse(text, out var color) ? color : null,
        };
    }

    [GeneratedRegex("<(?<close>/?)(?<name>color|size|b|i|font-weight|mspace|voffset|mark|sub|sup|align|br)(?:=(?<value>[^<>]*))?\\s*/?>", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Tag();
}

/// <summary>The style of the letters from this position up to the next span.</summary>
internal readonly record struct TextSpan(int Start, TextStyle Style)
{
    public float Size { get; init; } = Style.Size;

    public int Weight { get; init; } = Style.Weight;

    public bool Italic { get; init; } = Style.Italic;

    /// <summary>None: the color of the whole text.</summary>
    public SKColor? Color { get; init; }

    /// <summary>Background color.</summary>
    public SKColor Mark { get; init; }

    /// <summary>Height above the baseline.</summary>
    public float Raise { get; init; }

    /// <summary>Fixed width for every letter; 0 for its own width.</summary>
    public float Cell { get; init; }

    /// <summary>Alignment of lines that begin here; none: that of the whole text.</summary>
    public Align? Align { get; init; }
}
