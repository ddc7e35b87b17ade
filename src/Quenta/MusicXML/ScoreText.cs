using System.Globalization;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>Reads numbers from a score, which may come from anywhere.</summary>
internal static class ScoreText
{
    /// <summary>Far more than any score needs, but small enough to add up safely.</summary>
    public const int Most = 1_000_000;

    /// <summary>0 if there is no number.</summary>
    public static int Number(string? text) => (int)Fraction(text);

    public static int Number(XElement? element) => Number(element?.Value);

    public static double Fraction(XElement? element) => Fraction(element?.Value);

    /// <summary>0 if there is no number.</summary>
    public static double Fraction(string? text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? Math.Clamp(number, -Most, Most) : 0;
}
