using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>The music for one player.</summary>
public sealed partial class Part
{
    private readonly bool _hasTrebleClef;
    private readonly bool _hasBassClef;
    private readonly bool _isInDuet;

    /// <param name="about">The part's entry in the list of parts.</param>
    /// <param name="above">The part above, because scores write the tempo only once, at the top.</param>
    internal Part(XElement? about, IReadOnlyList<XElement> written, NoteReader reader, Part? above)
    {
        Measure? last = null;
        measures = [.. written.Select((measure, index) => last = new Measure(measure, reader, last, above?.measures.ElementAtOrDefault(index)))];

        var clefs = written.Elements("attributes").Elements("clef").ToList();
        _hasTrebleClef = clefs.Exists(clef => clef.Element("sign")?.Value == "G");
        _hasBassClef = clefs.Exists(clef => clef.Element("sign")?.Value == "F");
        hasGuitarClef = clefs.Exists(clef => clef.Element("sign")?.Value == "G" && clef.Element("clef-octave-change")?.Value.Trim() == "-1");

        // Prefer the name to the MIDI program, because many files play everything on a piano.
        var names = about?.Elements("part-name").Concat(about.Descendants("instrument-name")).Concat(about.Descendants("instrument-sound")).Select(name => name.Value).ToList() ?? [];
        var program = int.TryParse(about?.Descendants("midi-program").FirstOrDefault()?.Value, out var number) ? number : 0;
        var named = names.Find(name => Guitar().IsMatch(name) || Keyboard().IsMatch(name) || Other().IsMatch(name));
        isGuitar = named is null ? program is >= 25 and <= 32 || (program == 0 && hasGuitarClef) : Guitar().IsMatch(named) && !Other().IsMatch(named);
        _isInDuet = names.Exists(name => Duet().IsMatch(name));
        isKeyboard = named is null ? program is >= 1 and <= 8 or >= 17 and <= 21 : !isGuitar && Keyboard().IsMatch(named);
    }

    public Measure[] measures { get; }

    public bool isGuitar { get; }

    public bool isKeyboard { get; }

    /// <summary>Sounds an octave lower than written, as usual for guitar and tenor.</summary>
    public bool hasGuitarClef { get; }

    /// <summary>The part has a staff for each hand.</summary>
    public bool hasTwoStaves => Array.Exists(measures, measure => measure.notes.Exists(note => note.staff > 1));

    /// <summary>Whether the part below is the left hand of this pianist.</summary>
    /// <param name="areAlone">The score has no other parts. Then both hands may have the same clef.</param>
    internal bool GoesOnIn(Part below, bool areAlone) =>
        isKeyboard && below.isKeyboard && !hasTwoStaves && !below.hasTwoStaves && !_isInDuet && (areAlone || (_hasTrebleClef && below._hasBassClef));

    internal void AddLeftHand(Part below)
    {
        foreach (var (measure, left) in measures.Zip(below.measures)) measure.AddLeftHand(left);
    }

    [GeneratedRegex(@"guit|gitar|gitaar|chitarr|kitar|viol[aã]o|\bgtr|\bgit\b|гитар|ギター|吉他", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Guitar();

    [GeneratedRegex(@"piano|keyboard|\bkeys\b|klavier|flügel\b|clavi|harpsichord|cembalo|clavecin|organ|orgel|orgue|synth|(right|left) hand|фортепиано|ピアノ|钢琴|鋼琴", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Keyboard();

    /// <summary>Numbers don't mean two pianists: programs also name the two hands "Piano 1" and "Piano 2".</summary>
    [GeneratedRegex(@"\b(primo|secondo)\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Duet();

    /// <summary>A bass guitar has other strings, and vocals are often played on a piano.</summary>
    [GeneratedRegex(@"\bbass|bajo|baixo|voice|vocal|voix|voce|stimme|gesang|sopran|mezzo|\balto?\b|tenor|ténor|barito|choir|chorus|\bchor", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Other();
}
