using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>Times count in divisions of a quarter note, from the start of the measure. A note without tablature is on string 0.</summary>
public sealed record Note(int time, int duration, int fretNumber, int stringNumber)
{
    /// <summary>As it sounds, in MIDI's numbers; 0 where only the place on the neck is written.</summary>
    public int pitch { get; init; }

    /// <summary>1 for a sharp, -1 for a flat; null where the sign isn't that of the sounding note.</summary>
    public int? alter { get; init; }

    /// <summary>From 1, the highest, when the player reads several.</summary>
    public int staff { get; init; }

    /// <summary>"1" to "5"; empty when the score leaves it to the player.</summary>
    public string finger { get; init; } = "";

    /// <summary>It only goes on with the one before it.</summary>
    public bool isTied { get; init; }
}

public sealed record Chord(int time, string name);

/// <summary>A measure as it is written. What its text doesn't say holds on from the one before.</summary>
public sealed class Measure
{
    private const int MostBeats = 32;
    private const int UsualTempo = 120;

    /// <summary>Quarter notes in the notes that a metronome mark counts.</summary>
    private static readonly Dictionary<string, double> BeatUnits = new()
    {
        ["breve"] = 8, ["whole"] = 4, ["half"] = 2, ["quarter"] = 1, ["eighth"] = .5, ["16th"] = .25, ["32nd"] = .125,
    };

    private readonly bool _isFirstAndUncounted;
    private readonly int _nextTempo;
    private readonly bool _saysTempo;

    /// <param name="reader">Has read the part up to here.</param>
    /// <param name="above">The same measure of the part above: a tempo is written there for all.</param>
    public Measure(XElement measure, NoteReader? reader = null, Measure? before = null, Measure? above = null)
    {
        reader ??= new NoteReader(NoteReader.CommonDivisions(measure));
        divisions = reader.divisions;
        _isFirstAndUncounted = before is null && measure.Attribute("implicit")?.Value == "yes";
        var attributes = measure.Elements("attributes").ToList();
        beats = Math.Min(MostBeats, Said(attributes.Elements("time").Elements("beats"), before?.beats ?? 4));
        beatType = Said(attributes.Elements("time").Elements("beat-type"), before?.beatType ?? 4);
        if (beatType is not (1 or 2 or 4 or 8 or 16 or 32)) beatType = 4;
        strings = attributes.Elements("staff-details").Select(staff => staff.Elements("staff-tuning").Count()).Append(before?.strings ?? 0).Max();
        tempo = _nextTempo = before?._nextTempo ?? UsualTempo;
        if (above is { _saysTempo: true }) (tempo, _nextTempo, _saysTempo) = (above.tempo, above._nextTempo, true);

        var barlines = measure.Elements("barline").ToList();
        var repeats = barlines.Elements("repeat").ToLookup(repeat => repeat.Attribute("direction")?.Value);
        startsRepeat = repeats["forward"].Any();
        if (repeats["backward"].FirstOrDefault() is { } back) timesPlayed = Math.Max(2, ScoreText.Number(back.Attribute("times")?.Value));
        var endings = barlines.Elements("ending").ToLookup(ending => ending.Attribute("type")?.Value == "start");
        // A repeat that starts in a second ending is a passage of its own.
        ending = startsRepeat && before is { ending.Length: > 0 } ? []
            : endings[true].FirstOrDefault() is { } start ? [.. (start.Attribute("number")?.Value ?? "").Split(',', ' ').Select(ScoreText.Number).Where(pass => pass > 0)]
            : before is { endsEnding: false } ? before.ending : [];
        endsEnding = endings[false].Any();

        var (now, onset) = (0, 0);
        foreach (var element in measure.Elements())
        {
            var duration = reader.Duration(element);
            if (element.Name == "note")
            {
                // A grace note takes no time.
                if (duration <= 0) continue;
                // A note marked as part of a chord begins with the one before it.
                if (element.Element("chord") is null) (onset, now) = (now, Math.Min(now + duration, NoteReader.Longest));
                if (reader.Read(element, onset, duration) is { } note) notes.Add(note);
            }
            else if (element.Name == "attributes") reader.Follow(element);
            else if (element.Name == "backup") onset = now = Math.Max(0, now - duration);
            else if (element.Name == "forward") onset = now = Math.Min(now + duration, NoteReader.Longest);
            else if (element.Name == "harmony" && ChordName.Of(element) is { } chord) chords.Add(new Chord(now, chord));
            else if (element.Name == "direction" || element.Name == "sound")
            {
                // Programs write it beside other directions, or by itself.
                var sounds = element.DescendantsAndSelf("sound").Attributes().ToLookup(sign => sign.Name == "tempo");
                signs.UnionWith(sounds[false].Select(sign => sign.Name.LocalName));
                var said = sounds[true].Select(sign => ScoreText.Number(sign.Value)).Concat(element.Descendants("metronome").Select(TempoOf)).FirstOrDefault(said => said > 0);
                if (said > 0)
                {
                    _nextTempo = Math.Clamp(said, 20, 400);
                    _saysTempo = true;
                    if (now == 0) tempo = _nextTempo;
                }
            }
            length = Math.Max(length, now);
        }
    }

    /// <summary>Begins the piece before its first beat.</summary>
    public bool isPickup => _isFirstAndUncounted && length < 4 * divisions * beats / beatType;

    /// <summary>Quarter notes a minute.</summary>
    public int tempo { get; }

    public int beats { get; }

    public int beatType { get; }

    public int divisions { get; }

    /// <summary>How long it takes as it is written, which may be more or less than its beats.</summary>
    public int length { get; private set; }

    /// <summary>Of the instrument whose tablature this is; 0 without one.</summary>
    public int strings { get; }

    public bool startsRepeat { get; }

    /// <summary>How often the passage that ends here is played; 0 when none does.</summary>
    public int timesPlayed { get; }

    /// <summary>The passes in which this measure is played; empty when it always is.</summary>
    public int[] ending { get; }

    /// <summary>The next measure doesn't belong to this ending any more.</summary>
    public bool endsEnding { get; }

    /// <summary>Where the player jumps, and where to: "dacapo", "dalsegno", "segno", "tocoda", "coda", "fine".</summary>
    public HashSet<string> signs { get; } = [];

    public List<Note> notes { get; } = [];

    public List<Chord> chords { get; } = [];

    internal void AddLeftHand(Measure left)
    {
        notes.AddRange(left.notes.Select(note => note with { staff = 2 }));
        length = Math.Max(length, left.length);
    }

    /// <summary>Quarter notes a minute; 0 where it only compares two notes. Editors write "c. 60" and "60-66" too.</summary>
    private static int TempoOf(XElement mark)
    {
        var quarters = BeatUnits.GetValueOrDefault(mark.Element("beat-unit")?.Value ?? "") * (2 - Math.Pow(.5, mark.Elements("beat-unit-dot").Count()));
        return (int)Math.Min(ScoreText.Most, quarters * double.Parse("0" + Regex.Match(mark.Element("per-minute")?.Value ?? "", @"[0-9]+(\.[0-9]+)?"), CultureInfo.InvariantCulture));
    }

    /// <summary>A time signature may be a sum.</summary>
    private static int Said(IEnumerable<XElement> elements, int otherwise) =>
        elements.FirstOrDefault()?.Value.Split('+').Sum(ScoreText.Number) is > 0 and var number ? number : otherwise;
}
