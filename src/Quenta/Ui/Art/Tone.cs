using SkiaSharp;

namespace Quenta.Ui;

/// <summary>A color for calculations: channels from 0 to 255, not rounded yet.</summary>
public readonly record struct Tone(double Red, double Green, double Blue)
{
    public static implicit operator Tone(SKColor color) => new(color.Red, color.Green, color.Blue);

    public SKColor WithAlpha(double alpha) =>
        new(Round(Red), Round(Green), Round(Blue), Round(Math.Clamp(alpha, 0, 1) * 255));

    public Tone Mix(Tone other, double share) =>
        new(Red + (other.Red - Red) * share, Green + (other.Green - Green) * share, Blue + (other.Blue - Blue) * share);

    /// <summary>Hue in degrees; saturation and lightness from 0 to 1.</summary>
    public static Tone FromHsl(double hue, double saturation, double lightness)
    {
        var chroma = saturation * Math.Min(lightness, 1 - lightness);
        return new Tone(Part(0), Part(8), Part(4));

        double Part(int n)
        {
            var k = (n + hue / 30 + 12) % 12;
            return 255 * (lightness - chroma * Math.Max(-1, Math.Min(Math.Min(k - 3, 9 - k), 1)));
        }
    }

    public (double Hue, double Saturation, double Lightness) ToHsl()
    {
        double r = Red / 255, g = Green / 255, b = Blue / 255;
        double max = Math.Max(r, Math.Max(g, b)), min = Math.Min(r, Math.Min(g, b)), span = max - min, lightness = (max + min) / 2;
        if (span == 0) return (232, 0, lightness);
        var saturation = span / (1 - Math.Abs(2 * lightness - 1));
        var hue = max == r ? (g - b) / span : max == g ? (b - r) / span + 2 : (r - g) / span + 4;
        return ((hue * 60 + 360) % 360, saturation, lightness);
    }

    private static byte Round(double value) => (byte)Math.Clamp(Math.Floor(value + .5), 0, 255);
}

/// <summary>The palette of a picture: the color's hue for the ground, a hue closer to night for the air, and moonlight.</summary>
public sealed class Tones
{
    public static readonly Tone Night = Look.GroundDeep;

    /// <summary>The hue of the air differs from the ground's by this many degrees, in one direction or the other.</summary>
    public Tones(Tone color, bool otherSide, double turn)
    {
        var (hue, full, lightness) = color.ToHsl();
        var isGrey = full < .1;
        var side = hue is > 170 and < 270 ? (otherSide ? -.5 : 1.5) : hue is > 60 and <= 170 ? 1 : -1;
        var air = (hue + side * turn + 360) % 360;
        var saturation = isGrey ? .14 : .34 + full * .36;
        var lift = isGrey ? (lightness - .6) * .3 : 0;
        Far = Tone.FromHsl(hue, saturation, .6 + lift);
        Near = Tone.FromHsl(hue, saturation, .15).Mix(Night, .5);
        High = Tone.FromHsl(air, saturation, .2 + lift / 2).Mix(Night, .45);
        Low = Tone.FromHsl((hue + side * turn * .4 + 360) % 360, saturation, .47 + lift);
        Air = Tone.FromHsl(air, saturation, .56 + lift);
    }

    public Tones(Tone color, ArtRandom random) : this(color, random.Next() < .5, random.Next(16, 64))
    {
    }

    public Tone High { get; }

    public Tone Low { get; }

    public Tone Air { get; }

    public Tone Far { get; }

    public Tone Near { get; }

    public Tone Light { get; } = Look.LightWarm;

    /// <summary>From 0, distant and pale, to 1, near and dark.</summary>
    public Tone Depth(double t) => Far.Mix(Near, t);
}
