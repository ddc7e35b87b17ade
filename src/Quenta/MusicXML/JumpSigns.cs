using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>
/// Jumps and their targets: "dacapo", "dalsegno", "segno", "tocoda", "coda", "fine". Most programs write what they mean, but some only what
/// is printed.
/// </summary>
internal static partial class JumpSigns
{
    /// <summary>The name of each sign, and its text, which is the same for a jump and its target.</summary>
    /// <param name="direction">The sound can be inside a direction, or on its own.</param>
    public static IEnumerable<(string Name, string Text)> In(XElement direction)
    {
        var meant = direction.DescendantsAndSelf("sound").Attributes().Where(sign => sign.Name != "tempo").Select(sign => (sign.Name.LocalName, sign.Value)).ToList();
        return meant.Count > 0 ? meant : direction.Elements("direction-type").Elements().Select(sign => (Printed(sign), "")).Where(sign => sign.Item1.Length > 0);
    }

    private static string Printed(XElement sign) => sign.Name.LocalName switch
    {
        "segno" or "coda" => sign.Name.LocalName,
        "words" when DaCapo().IsMatch(sign.Value) => "dacapo",
        "words" when DalSegno().IsMatch(sign.Value) => "dalsegno",
        "words" when ToCoda().IsMatch(sign.Value) => "tocoda",
        "words" when sign.Value.Trim().Equals("fine", StringComparison.OrdinalIgnoreCase) => "fine",
        _ => "",
    };

    [GeneratedRegex(@"\bD\. ?C\.|\bda capo", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex DaCapo();

    [GeneratedRegex(@"\bD\. ?S\.|\bdal segno", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex DalSegno();

    [GeneratedRegex(@"\bto coda", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex ToCoda();
}
