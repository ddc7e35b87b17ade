using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Quenta.MusicXML;

internal static partial class TempoMark
{
    private const int Slowest = 20;
    private const int Fastest = 400;

    /// <summary>Some programs write 70.9998 for 71.</summary>
    private const double Inexact = .001;

    /// <summary>Quarter notes per note value.</summary>
    private static readonly Dictionary<string, double> BeatUnits = new()
    {
        ["breve"] = 8, ["whole"] = 4, ["half"] = 2, ["quarter"] = 1, ["eighth"] = .5, ["16th"] = .25, ["32nd"] = .125,
    };

    /// <summary>Quarter notes per minute; null if there is no tempo. What is played counts more than what is printed.</summary>
    /// <param name="direction">A direction, or a sound on its own.</param>
    public static int? In(XElement direction)
    {
        var played = direction.DescendantsAndSelf("sound").Select(sound => ScoreText.Fraction(sound.Attribute("tempo")?.Value));
        var said = (int)(played.Concat(direction.Descendants("metronome").Select(Printed)).FirstOrDefault(tempo => tempo >= 1) + Inexact);
        return said > 0 ? Math.Clamp(said, Slowest, Fastest) : null;
    }

    /// <summary>0 if the mark only relates two note values. Some scores have "c. 60" or "60-66".</summary>
    private static double Printed(XElement mark)
    {
        var quarters = BeatUnits.GetValueOrDefault(mark.Element("beat-unit")?.Value ?? "") * (2 - Math.Pow(.5, mark.Elements("beat-unit-dot").Count()));
        return Math.Min(ScoreText.Most, quarters * double.Parse("0" + Number().Match(mark.Element("per-minute")?.Value ?? ""), CultureInfo.InvariantCulture));
    }

    [GeneratedRegex(@"[0-9]+(\.[0-9]+)?")]
    private static partial Regex Number();
}
