using System.Runtime.InteropServices;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>A glyph, the index of its letter, its offset from the pen and its width.</summary>
internal readonly record struct Glyph(ushort Id, int Letter, SKPoint Offset, float Width);

/// <summary>The letters from start to end in one font and style, as glyphs in the order in which they appear on the line.</summary>
internal sealed record GlyphRun(int Start, int End, TextSpan Span, FontFace Face, Glyph[] Glyphs)
{
    [ThreadStatic]
    private static List<ushort>? _ids;

    [ThreadStatic]
    private static List<SKPoint>? _places;

    public float Width => Glyphs.Sum(glyph => glyph.Width);

    /// <summary>Adds the letters from start to end to a line, and returns the position of the next ones.</summary>
    public float AddTo(SKTextBlobBuilder letters, int start, int end, float x, float baseline)
    {
        var ids = _ids ??= [];
        var places = _places ??= [];
        ids.Clear();
        places.Clear();
        foreach (var glyph in Glyphs)
        {
            if (glyph.Letter < start || glyph.Letter >= end) continue;
            if (glyph.Id != Shaper.Nothing)
            {
                ids.Add(glyph.Id);
                places.Add(new SKPoint(x + glyph.Offset.X, baseline - Span.Raise + glyph.Offset.Y));
            }
            x += glyph.Width;
        }
        if (ids.Count == 0) return x;
        using var font = Face.Open(Span.Size, Span.Weight, Span.Italic);
        letters.AddPositionedRun(CollectionsMarshal.AsSpan(ids), font, CollectionsMarshal.AsSpan(places));
        return x;
    }
}
