using SkiaSharp;

namespace Quenta.Platform;

/// <summary>A text as lines of glyphs. Glyphs are looked up once; a new width only changes the line breaks.</summary>
internal sealed class TextLayout
{
    private const float Tolerance = .01f;

    /// <summary>The letters from start to end, and an ellipsis if the rest is cut off.</summary>
    private readonly record struct Line(int Start, int End, float Width, float Baseline = 0, GlyphRun? Dots = null);

    /// <summary>Letters of one color, ready to be painted; no color: that of the whole text.</summary>
    private readonly record struct Ink(SKTextBlob Letters, SKColor? Color);

    [ThreadStatic]
    private static SKPaint? _paint;

    private readonly string _text;
    private readonly List<GlyphRun> _runs = [];
    private readonly float[] _widths;
    private readonly List<Line> _lines = [];
    private readonly List<Ink> _inks = [];
    private readonly List<(SKRect Area, SKColor Color)> _marks = [];
    private (float, int, bool) _brokenFor = (float.NaN, 0, false);
    private (float, Align) _inkedFor;

    public TextLayout(string source, TextStyle style)
    {
        (_text, var spans) = RichText.Parse(source, new TextSpan(0, style));
        _widths = new float[_text.Length];
        for (var i = 0; i < spans.Count; i++)
            Shaper.Shape(_text, spans[i].Start, i + 1 < spans.Count ? spans[i + 1].Start : _text.Length, spans[i], _runs);
        if (_runs.Count == 0) _runs.Add(new GlyphRun(0, 0, spans[0], Fonts.Find(style.Font, style.Weight), []));
        foreach (var run in _runs)
            foreach (var glyph in run.Glyphs)
                _widths[glyph.Letter] += glyph.Width;
    }

    /// <summary>The space that the lines need.</summary>
    public SKSize Size { get; private set; }

    public int LineCount => _lines.Count;

    public bool IsCut => _lines[^1].Dots is not null;

    public bool TearsWord => _lines.Exists(line => line.Dots is null && line.End < _text.Length && _text[line.End] != '\n' && !LineBreaks.IsAllowed(_text, line.End));

    /// <summary>Breaks the text into lines. If there are too many, the last one ends in an ellipsis.</summary>
    public void Break(float width, int maxLines, bool wrap)
    {
        if (_brokenFor == (width, maxLines, wrap)) return;
        _brokenFor = (width, maxLines, wrap);
        _inkedFor = (float.NaN, default);
        _lines.Clear();
        float widest = 0, top = 0;
        for (var at = 0; at < _text.Length || at == 0;)
        {
            var line = NextLine(ref at, wrap ? width : float.PositiveInfinity);
            if (maxLines > 0 && _lines.Count == maxLines - 1 && (at < _text.Length || line.Width > width + Tolerance))
            {
                line = Cut(line, width);
                at = _text.Length;
            }
            var (above, below) = Reach(line);
            _lines.Add(line with { Baseline = top + above });
            top += above + below;
            widest = Math.Max(widest, line.Width);
            if (at == 0) break;
        }
        Size = new SKSize(widest, top);
    }

    /// <summary>Makes the lines as equal in length as possible without adding one.</summary>
    public void Balance()
    {
        var count = _lines.Count;
        if (count < 2 || _lines[^1].Dots is not null) return;
        float enough = Size.Width, tooNarrow = Math.Min(LongestWord(), enough);
        while (enough - tooNarrow > 1)
        {
            var width = (tooNarrow + enough) / 2;
            Break(width, 0, true);
            if (_lines.Count > count) tooNarrow = width;
            else enough = width;
        }
        Break(enough, 0, true);
    }

    /// <summary>Width of the longest word, which must fit on one line.</summary>
    public float LongestWord()
    {
        float longest = 0, x = 0;
        for (var at = 0; at < _text.Length; at++)
        {
            if (at > 0 && (_text[at - 1] == '\n' || LineBreaks.IsAllowed(_text, at))) x = 0;
            x += _widths[at];
            if (!char.IsWhiteSpace(_text[at])) longest = Math.Max(longest, x);
        }
        return longest;
    }

    /// <summary>Paints the lines, aligned in this width.</summary>
    public void Draw(SKCanvas canvas, float width, Align align, SKColor color)
    {
        if (_inkedFor != (width, align)) Write(width, align);
        var paint = _paint ??= new SKPaint { IsAntialias = true };
        foreach (var (area, mark) in _marks)
        {
            paint.Color = mark;
            canvas.DrawRect(area, paint);
        }
        foreach (var (letters, own) in _inks)
        {
            paint.Color = own ?? color;
            canvas.DrawText(letters, 0, 0, paint);
        }
    }

    /// <summary>Distance from the start of the text to a letter, for text on one line.</summary>
    public float PlaceOf(int letter)
    {
        float x = 0;
        for (var i = 0; i < letter; i++) x += _widths[i];
        return x;
    }

    /// <summary>The gap between letters that is closest to this position, for text on one line.</summary>
    public int LetterAt(float place)
    {
        float x = 0;
        for (var i = 0; i < _widths.Length; i++)
        {
            if (_widths[i] > 0 && place < x + _widths[i] / 2) return i;
            x += _widths[i];
        }
        return _widths.Length;
    }

    private Line NextLine(ref int at, float width)
    {
        int start = at, chance = -1;
        float x = 0, shown = 0, shownAtChance = 0;
        for (; at < _text.Length; at++)
        {
            if (_text[at] == '\n') return new Line(start, at++, shown);
            if (at > start && LineBreaks.IsAllowed(_text, at)) (chance, shownAtChance) = (at, shown);
            x += _widths[at];
            // Spaces may extend past the end of a line.
            if (char.IsWhiteSpace(_text[at])) continue;
            if (x > width + Tolerance && at > start)
            {
                if (chance < 0) return new Line(start, at, shown);
                at = chance;
                return new Line(start, at, shownAtChance);
            }
            shown = x;
        }
        return new Line(start, at, shown);
    }

    private Line Cut(Line line, float width)
    {
        var dots = new List<GlyphRun>();
        Shaper.Shape("…", 0, 1, RunAt(line.Start).Span, dots);
        var room = width - dots[0].Width;
        float x = 0;
        var end = line.Start;
        while (end < _text.Length && _text[end] != '\n' && x + _widths[end] <= room + Tolerance) x += _widths[end++];
        for (; end > line.Start && char.IsWhiteSpace(_text[end - 1]); end--) x -= _widths[end - 1];
        return new Line(line.Start, end, x + dots[0].Width, Dots: dots[0]);
    }

    private GlyphRun RunAt(int letter) => _runs.Find(run => letter < run.End) ?? _runs[^1];

    /// <summary>How far a line extends above and below its baseline.</summary>
    private (float Above, float Below) Reach(in Line line)
    {
        float above = 0, below = 0;
        var end = Math.Max(line.End, line.Start + 1);
        foreach (var run in _runs)
        {
            if (run.End <= line.Start && run != _runs[^1] || run.Start >= end && run != _runs[0]) continue;
            // The height comes from the wanted font, even if other fonts provide some letters.
            var face = Fonts.Find(run.Span.Style.Font, run.Span.Weight);
            // Whole pixels, so that letters look equally sharp on all lines.
            float ascent = MathF.Floor(face.Ascent * run.Span.Size + .5f), descent = MathF.Floor(face.Descent * run.Span.Size + .5f);
            var height = run.Span.Style.LineHeight * run.Span.Size;
            var feet = ascent + MathF.Floor((height - ascent - descent) / 2);
            above = Math.Max(above, feet);
            below = Math.Max(below, height - feet);
        }
        return (above, below);
    }

    private void Write(float width, Align align)
    {
        _inkedFor = (width, align);
        foreach (var ink in _inks) ink.Letters.Dispose();
        _inks.Clear();
        _marks.Clear();
        using var letters = new SKTextBlobBuilder();
        SKColor? color = null;
        foreach (var line in _lines)
        {
            var x = (width - line.Width) * (RunAt(line.Start).Span.Align ?? align).ShareBefore();
            foreach (var run in _runs)
                if (run.End > line.Start && run.Start < line.End)
                    x = Add(run, line.Start, line.End, x, line.Baseline);
            if (line.Dots is { } dots) Add(dots, 0, dots.End, x, line.Baseline);
        }
        Flush();

        float Add(GlyphRun run, int start, int end, float x, float y)
        {
            if (run.Span.Color != color) Flush();
            color = run.Span.Color;
            var after = run.AddTo(letters, start, end, x, y);
            if (run.Span.Mark.Alpha > 0)
                _marks.Add((new SKRect(x, y - run.Face.Ascent * run.Span.Size, after, y + run.Face.Descent * run.Span.Size), run.Span.Mark));
            return after;
        }

        void Flush()
        {
            if (letters.Build() is { } blob) _inks.Add(new Ink(blob, color));
        }
    }
}
