/*
 * Splits a span's letters into runs that share one font face and one writing direction, and has
 * HarfBuzz turn each run into glyphs. The public method walks the text rune by rune and closes a
 * run when the face or direction changes; the private one shapes that run and scales its measures
 * to the span's size. Both count in UTF-16 indexes of the whole text, so each glyph can name the
 * letter it came from.
 */
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;

namespace Quenta.Platform;

/// <summary>Finds the glyphs for a text, using several fonts if necessary.</summary>
internal static class Shaper
{
    /// <summary>Marks a letter that isn't painted, such as a tab.</summary>
    public const ushort Nothing = ushort.MaxValue;

    private static readonly Feature Tabular = Feature.Parse("tnum");
    private static readonly Feature[] Normal = [Tabular];
    /// <summary>
    /// A ligature is one glyph, so it would get extra space or a cell only once for several
    /// letters.
    /// </summary>
    private static readonly Feature[] Spaced = [Tabular, Feature.Parse("-liga"), Feature.Parse("-clig")];

    /// <summary>
    /// Created on first use in each thread, because an initializer would run for one thread only.
    /// </summary>
    [ThreadStatic]
    private static HarfBuzzSharp.Buffer? _buffer;

    /// <summary>Appends the glyphs of the letters from start to end, in the span's style.</summary>
    public static void Shape(string text, int start, int end, TextSpan span, List<GlyphRun> runs)
    {
        var wanted = Fonts.Find(span.Style.Font, span.Weight);
        var from = start;
        FontFace? face = null;
        bool? leftwards = null;
        for (var at = start; at < end;)
        {
            var letter = Rune.TryGetRuneAt(text, at, out var rune) ? rune : Rune.ReplacementChar;
            // Accents and joiners use the font of the letter before them; so do spaces, if that font has a space. Narrow and other
            // special spaces are derived from the normal space.
            var isSpace = Rune.IsWhiteSpace(letter) || Rune.IsControl(letter);
            var joins = face is not null && (IsJoined(letter) || (isSpace && face.Has(' ')));
            var next = joins ? face! : Fonts.FindFor(isSpace ? ' ' : letter.Value, wanted);
            // Digits, spaces and signs keep the direction of the letter before them. In "ab אב"
            // the space stays with "ab", and a new run starts at index 3.
            var turn = Rune.IsLetter(letter) ? IsLeftwards(letter.Value) : leftwards;
            // The first test prevents empty runs and guarantees that a face is set.
            if (at > from && (next != face || (leftwards is not null && turn != leftwards)))
            {
                runs.Add(Shape(text, from, at, span, face!));
                from = at;
            }
            face = next;
            leftwards = turn;
            at += rune.Utf16SequenceLength is var length and > 0 ? length : 1;
        }
        // The loop only adds a run when the next one begins, so the last is still open; an empty
        // range adds none.
        if (face is not null) runs.Add(Shape(text, from, end, span, face));
    }

    private static GlyphRun Shape(string text, int start, int end, TextSpan span, FontFace face)
    {
        var buffer = _buffer ??= new HarfBuzzSharp.Buffer();
        buffer.ClearContents();
        // The whole text goes in, so that clusters are indexes into it and not into the run.
        buffer.AddUtf16(text.AsSpan(), start, end - start);
        buffer.GuessSegmentProperties();
        face.Shape(buffer, span.Style.LetterSpacing == 0 && span.Cell == 0 ? Normal : Spaced);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var scale = span.Size / FontFace.Unit;
        var glyphs = new Glyph[infos.Length];
        for (var i = 0; i < glyphs.Length; i++)
        {
            var letter = (int)infos[i].Cluster;
            if (char.IsControl(text[letter]))
            {
                glyphs[i] = new Glyph(Nothing, letter, default, text[letter] == '\t' ? span.Size : 0);
                continue;
            }
            // HarfBuzz's y axis points up, the canvas's down.
            var offset = new SKPoint(places[i].XOffset * scale, -places[i].YOffset * scale);
            var width = places[i].XAdvance * scale;
            if (span.Cell > 0 && width > 0)
            {
                // Centers the glyph: a width of 6 in a cell of 10 moves it by 2. Accents without a
                // width take no cell.
                offset.X += (span.Cell - width) / 2;
                width = span.Cell;
            }
            else if (width > 0) width += span.Size * (span.Style.LetterSpacing + (text[letter] == ' ' ? span.Style.WordSpacing : 0));
            glyphs[i] = new Glyph((ushort)infos[i].Codepoint, letter, offset, width);
        }
        return new GlyphRun(start, end, span, face, glyphs);
    }

    private static bool IsJoined(Rune letter) => letter.Value is 0x200D or (>= 0xFE00 and <= 0xFE0F)
        || Rune.GetUnicodeCategory(letter) is System.Globalization.UnicodeCategory.NonSpacingMark or System.Globalization.UnicodeCategory.EnclosingMark;

    // Hebrew, Arabic and similar scripts.
    private static bool IsLeftwards(int letter) => letter is (>= 0x590 and <= 0x8FF) or (>= 0xFB1D and <= 0xFDFF) or (>= 0xFE70 and <= 0xFEFF);
}
