using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>Jumps and their targets. Most programs write what they mean, but some write only what is printed.</summary>
internal static partial class JumpSigns
{
    private static readonly string[] Names = ["dacapo", "dalsegno", "segno", "tocoda", "coda", "fine"];

    /// <summary>"Menuetto D.C." and "2nd time to Coda" are jumps, but "tacet on D.S." isn't.</summary>
    private const string NoRemark = @"(?<!\b(tacet|on|at|after|for|the) )\b";

    /// <summary>The name of each sign, and its text, which is the same for a jump and its target.</summary>
    /// <param name="direction">A direction, or a sound on its own.</param>
    public static IEnumerable<(string Name, string Text)> In(XElement direction)
    {
        var meant = direction.DescendantsAndSelf("sound").Attributes().Select(sign => (sign.Name.LocalName, sign.Value)).Where(sign => Names.Contains(sign.LocalName)).ToList();
        // The sign of the coda is often printed at the jump, too.
        return meant.Count > 0 ? meant : direction.Elements("direction-type").Elements().Select(sign => (Printed(sign), "")).Where(sign => Names.Contains(sign.Item1));
    }

    /// <summary>Where only the coda's sign is printed, the first one is the jump, and the last one its target.</summary>
    /// <param name="measures">The signs of each measure.</param>
    public static void TellCodasApart(IEnumerable<Dictionary<string, string>> measures)
    {
        var codas = measures.Where(signs => signs.ContainsKey("coda") || signs.ContainsKey("tocoda")).ToList();
        if (codas.Count > 1 && !codas.Exists(signs => signs.ContainsKey("tocoda")) && codas[0].Remove("coda", out var text)) codas[0]["tocoda"] = text;
    }

    private static string Printed(XElement sign) => sign.Name.LocalName != "words" ? sign.Name.LocalName
        : DaCapo().IsMatch(sign.Value) ? "dacapo"
        : DalSegno().IsMatch(sign.Value) ? "dalsegno"
        : ToCoda().IsMatch(sign.Value) ? "tocoda"
        : sign.Value.Trim().ToLowerInvariant();

    [GeneratedRegex(NoRemark + @"(D\. ?C\.|da capo)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex DaCapo();

    [GeneratedRegex(NoRemark + @"(D\. ?S\.|dal segno)", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex DalSegno();

    [GeneratedRegex(NoRemark + "to coda", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex ToCoda();
}
