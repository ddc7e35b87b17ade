using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Quenta.MusicXML;

internal static partial class ChordName
{
    /// <summary>The chord symbol above the staff; null if no chord is played.</summary>
    public static string? Of(XElement harmony)
    {
        if (harmony.Element("root") is not { } root || harmony.Element("kind") is { Value: "none" }) return null;
        var name = Letter(root, "root");
        var kind = EndingOf(harmony.Element("kind"));
        var degrees = string.Concat(harmony.Elements("degree").Where(degree => degree.Attribute("print-object")?.Value != "no" && !Tells(kind, degree)).Select(Degree));
        // "C#9" has another root than "C(#9)".
        if (kind.Length == 0 && degrees is ['#' or 'b', ..]) degrees = $"({degrees})";
        return name + kind + degrees + (harmony.Element("bass") is { } bass ? "/" + Letter(bass, "bass") : "");
    }

    /// <summary>Marks the ending of a chord symbol as superscript, as <see cref="Content.Harmony.Chord"/> needs it.</summary>
    public static string Mark(string name) => Ending().Replace(name, "$1_$2.");

    private static string Letter(XElement root, string kind) => root.Element(kind + "-step")?.Value + Sign(root.Element(kind + "-alter"));

    private static string Sign(XElement? alter) => ScoreText.Number(alter) switch { > 0 => "#", < 0 => "b", _ => "" };

    /// <summary>Whether the ending already tells this degree. The most common programs write both.</summary>
    private static bool Tells(string ending, XElement degree)
    {
        var number = ScoreText.Number(degree.Element("degree-value"));
        var sign = Sign(degree.Element("degree-alter"));
        var isSuspended = ending.Contains("sus");
        if (degree.Element("degree-type")?.Value == "subtract") return (isSuspended && number == 3) || ending.Contains($"no{number}");
        var numbers = Numbers().Matches(ending).Select(match => match.Value).ToList();
        if (numbers.Contains(sign + number)) return true;
        if (sign.Length > 0) return ending.Contains("alt");
        // A ninth chord has a seventh, too.
        return (isSuspended && number == 4 && !numbers.Contains("2")) || (number is 7 or 9 or 11 && !ending.Contains("add") && ScoreText.Number(numbers.FirstOrDefault()) > number);
    }

    /// <summary>A note that is added, left out or altered. Its text is empty if the chord's own ending includes it.</summary>
    private static string Degree(XElement degree)
    {
        var value = degree.Element("degree-value");
        if (value?.Attribute("text") is { } text) return text.Value;
        var sign = Sign(degree.Element("degree-alter"));
        return degree.Element("degree-type")?.Value switch { "subtract" => "no", "add" when sign.Length == 0 => "add", _ => "" } + sign + value?.Value.Trim();
    }

    // With symbols, the text is only a part of the name: a triangle and a 7 make a major seventh.
    private static string EndingOf(XElement? kind) => kind?.Attribute("use-symbols")?.Value != "yes" && kind?.Attribute("text") is { } text ? text.Value : kind?.Value.Trim() switch
    {
        "minor" => "m",
        "augmented" => "aug",
        "diminished" => "dim",
        "dominant" => "7",
        "major-seventh" => "maj7",
        "minor-seventh" => "m7",
        "diminished-seventh" => "dim7",
        "augmented-seventh" => "aug7",
        "half-diminished" => "m7b5",
        "major-minor" => "m(maj7)",
        "major-sixth" => "6",
        "minor-sixth" => "m6",
        "dominant-ninth" => "9",
        "major-ninth" => "maj9",
        "minor-ninth" => "m9",
        "dominant-11th" => "11",
        "major-11th" => "maj11",
        "minor-11th" => "m11",
        "dominant-13th" => "13",
        "major-13th" => "maj13",
        "minor-13th" => "m13",
        "suspended-second" => "sus2",
        "suspended-fourth" => "sus4",
        "power" => "5",
        _ => "",
    };

    [GeneratedRegex(@"[#b]?(1[13]|\d)")]
    private static partial Regex Numbers();

    /// <summary>Root and gender, and then everything with a number, except the 5 of a two-note chord.</summary>
    [GeneratedRegex(@"^([A-G][#b]?(?:min|mi|m(?!a)|-|dim)?)(?!5$)((?:[^/]|/(?=\d))*\d(?:[^/]|/(?=\d))*)")]
    private static partial Regex Ending();
}
