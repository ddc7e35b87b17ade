using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Quenta.Platform;

/// <summary>One font file, read when it is first used. Lengths are fractions of the type size.</summary>
internal sealed class FontFace
{
    private readonly Lazy<SKTypeface> _typeface;
    private readonly Lazy<Font> _shaper;
    private readonly Lazy<SKFont> _font;
    private readonly Lazy<SKFontMetrics> _metrics;

    public FontFace(string family, int weight, Func<SKTypeface> load)
    {
        Family = family;
        Weight = weight;
        _typeface = new Lazy<SKTypeface>(load);
        _shaper = new Lazy<Font>(OpenShaper);
        _font = new Lazy<SKFont>(() => new SKFont(Typeface, 1) { LinearMetrics = true });
        _metrics = new Lazy<SKFontMetrics>(() => _font.Value.Metrics);
    }

    public string Family { get; }

    public int Weight { get; }

    public SKTypeface Typeface => _typeface.Value;

    public float Ascent => -_metrics.Value.Ascent;

    public float Descent => _metrics.Value.Descent;

    public float CapHeight => _metrics.Value.CapHeight;

    public bool Has(int letter) => _font.Value.ContainsGlyph(letter);

    /// <summary>Turns letters into glyphs; positions are fractions of <see cref="Unit"/>.</summary>
    public void Shape(HarfBuzzSharp.Buffer buffer, Feature[] features) => _shaper.Value.Shape(buffer, features);

    /// <summary>The integer that stands for the type size in shaped positions.</summary>
    public const int Unit = 1 << 16;

    /// <summary>The font for painting. If it has no such weight or slant, these are simulated.</summary>
    public SKFont Open(float size, int weight, bool italic) => new(Typeface, size)
    {
        Subpixel = true,
        Hinting = SKFontHinting.Slight,
        Edging = SKFontEdging.Antialias,
        Embolden = weight - Weight > 150,
        SkewX = italic ? -.2f : 0,
    };

    private Font OpenShaper()
    {
        // A machine without any fonts has an empty default font.
        using var blob = Typeface.OpenStream(out var index)?.ToHarfBuzzBlob() ?? Blob.Empty;
        using var face = new Face(blob, index) { Index = index, UnitsPerEm = Typeface.UnitsPerEm };
        var font = new Font(face);
        font.SetScale(Unit, Unit);
        font.SetFunctionsOpenType();
        return font;
    }
}
