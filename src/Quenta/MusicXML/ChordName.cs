using System.Xml.Linq;

namespace Quenta.MusicXML;

internal static class ChordName
{
    /// <summary>The chord symbol above the staff; null if no chord is played.</summary>
    public static string? Of(XElement harmony)
    {
        if (harmony.Element("root") is not { } root || harmony.Element("kind") is { Value: "none" }) return null;
        return Letter(root, "root") + Ending(harmony.Element("kind")) + (harmony.Element("bass") is { } bass ? "/" + Letter(bass, "bass") : "");
    }

    private static string Letter(XElement root, string kind) =>
        root.Element(kind + "-step")?.Value + ScoreText.Number(root.Element(kind + "-alter")) switch { > 0 => "#", < 0 => "b", _ => "" };

    // With symbols, the text is only a part of the name: a triangle and a 7 make a major seventh.
    private static string Ending(XElement? kind) => kind?.Attribute("use-symbols")?.Value != "yes" && kind?.Attribute("text") is { } text ? text.Value : kind?.Value.Trim() switch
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
}
