using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>Times are in fractions of a quarter note, from the start of the measure. A note without tablature is on string 0.</summary>
public sealed record Note(int time, int duration, int fretNumber, int stringNumber)
{
    /// <summary>The sounding pitch as a MIDI number; 0 if the score has only a position on the neck.</summary>
    public int pitch { get; init; }

    /// <summary>1 for a sharp, -1 for a flat; null if the written note isn't the sounding one.</summary>
    public int? alter { get; init; }

    /// <summary>Starts at 1, the top staff, if the player reads several.</summary>
    public int staff { get; init; }

    /// <summary>"1" to "5"; empty if the score doesn't say.</summary>
    public string finger { get; init; } = "";

    /// <summary>Only extends the note before.</summary>
    public bool isTied { get; init; }
}

public sealed record Chord(int time, string name);

/// <summary>A measure as written. Values that its text doesn't mention come from the measure before.</summary>
public sealed class Measure
{
    private const int MostBeats = 32;
    private const int UsualTempo = 120;

    /// <summary>Far more notes than a measure needs, but few enough for every measure of a score.</summary>
    private const int MostRepeated = 1000;

    private readonly bool _isFirstAndUncounted;
    private readonly int _nextTempo;
    private readonly bool _saysTempo;
    private readonly Measure? _before;

    /// <param name="reader">Must have read the part up to here.</param>
    /// <param name="above">The same measure of the part above, because scores write the tempo only once, at the top.</param>
    public Measure(XElement measure, NoteReader? reader = null, Measure? before = null, Measure? above = null)
    {
        reader ??= new NoteReader(NoteReader.CommonDivisions(measure));
        _before = before;
        divisions = reader.divisions;
        _isFirstAndUncounted = before is null && measure.Attribute("implicit")?.Value == "yes";
        var attributes = measure.Elements("attributes").ToList();
        beats = Math.Min(MostBeats, Said(attributes.Elements("time").Elements("beats"), before?.beats ?? 4));
        beatType = Said(attributes.Elements("time").Elements("beat-type"), before?.beatType ?? 4);
        if (beatType is not (1 or 2 or 4 or 8 or 16 or 32)) beatType = 4;
        strings = attributes.Elements("staff-details").Select(staff => staff.Elements("staff-tuning").Count()).Append(before?.strings ?? 0).Max();
        tempo = _nextTempo = before?._nextTempo ?? UsualTempo;
        if (above is { _saysTempo: true }) (tempo, tempoChanges, _nextTempo, _saysTempo) = (above.tempo, above.tempoChanges, above._nextTempo, true);

        var barlines = measure.Elements("barline").ToList();
        var repeats = barlines.Elements("repeat").ToLookup(repeat => repeat.Attribute("direction")?.Value);
        startsRepeat = repeats["forward"].Any();
        if (repeats["backward"].FirstOrDefault() is { } back) timesPlayed = Math.Max(2, ScoreText.Number(back.Attribute("times")?.Value));
        var endings = barlines.Elements("ending").ToLookup(ending => ending.Attribute("type")?.Value == "start");
        // A repeat that starts in a second ending is a separate passage.
        ending = startsRepeat && before is { ending.Length: > 0 } ? []
            : endings[true].FirstOrDefault() is { } start ? [.. (start.Attribute("number")?.Value ?? "").Split(',', ' ').Select(ScoreText.Number).Where(pass => pass > 0)]
            : before is { endsEnding: false } ? before.ending : [];
        endsEnding = endings[false].Any();

        var (now, onset) = (0, 0);
        foreach (var element in measure.Elements())
        {
            var duration = reader.Ticks(element.Element("duration"));
            if (element.Name == "note")
            {
                // Some programs write the same rest for a measure of any length.
                if (element.Element("rest")?.Attribute("measure")?.Value == "yes") duration = Math.Min(duration, Full);
                // A grace note takes no time.
                if (duration <= 0) continue;
                // No note starts before its measure.
                (now, onset) = (Math.Max(0, now), Math.Max(0, onset));
                // A chord's other notes start together with its first one.
                if (element.Element("chord") is null) (onset, now) = (now, Math.Min(now + duration, NoteReader.Longest));
                if (reader.Read(element, onset, duration) is { } note) notes.Add(note);
            }
            else if (element.Name == "attributes") reader.Follow(element);
            // Old programs go back to before the measure, and then forward again.
            else if (element.Name == "backup") onset = now = Math.Max(now - duration, -NoteReader.Longest);
            else if (element.Name == "forward") onset = now = Math.Min(now + duration, NoteReader.Longest);
            else if (element.Name == "harmony" && ChordName.Of(element) is { } chord) chords.Add(new Chord(Math.Max(0, now + reader.Ticks(element.Element("offset"))), chord));
            else if (element.Name == "direction" || element.Name == "sound")
            {
                foreach (var (sign, text) in JumpSigns.In(element)) signs[sign] = text;
                if (TempoMark.In(element) is { } said)
                {
                    (_nextTempo, _saysTempo) = (said, true);
                    if (now <= 0) tempo = said;
                    else tempoChanges[now] = said;
                }
            }
            length = Math.Max(length, now);
        }
        foreach (var (staff, distance) in reader.repeatedMeasures) Repeat(distance, staff);
    }

    /// <summary>An incomplete first measure before the first full one.</summary>
    public bool isPickup => _isFirstAndUncounted && length < Full;

    /// <summary>Quarter notes per minute, at the start.</summary>
    public int tempo { get; }

    /// <summary>Other tempi later in the measure, by time.</summary>
    public SortedDictionary<int, int> tempoChanges { get; } = [];

    public int beats { get; }

    public int beatType { get; }

    public int divisions { get; }

    /// <summary>The written length, which may be more or less than the beats.</summary>
    public int length { get; private set; }

    /// <summary>Number of strings of the tablature; 0 if there is none.</summary>
    public int strings { get; }

    public bool startsRepeat { get; private set; }

    /// <summary>How often the passage that ends here is played; 0 if no repeat ends here.</summary>
    public int timesPlayed { get; private set; }

    /// <summary>The passes in which this measure is played; empty if it is played in all.</summary>
    public int[] ending { get; private set; }

    /// <summary>This measure is the last one of its ending.</summary>
    public bool endsEnding { get; }

    /// <summary>Jumps and their targets; see <see cref="JumpSigns"/>.</summary>
    public Dictionary<string, string> signs { get; private set; } = [];

    public List<Note> notes { get; } = [];

    public List<Chord> chords { get; } = [];

    /// <summary>The time signature's length.</summary>
    private int Full => 4 * divisions * beats / beatType;

    /// <summary>
    /// Repeats, jumps and the length apply to all players, but many programs write them in only one part. Other parts' lengths count
    /// only if they fit the meter: some are too long because the voices of the drums follow each other.
    /// </summary>
    /// <param name="same">This measure in each part.</param>
    internal static void Align(IReadOnlyList<Measure> same)
    {
        var signs = same.SelectMany(measure => measure.signs).DistinctBy(sign => sign.Key).ToDictionary();
        var ending = same.Select(measure => measure.ending).FirstOrDefault(ending => ending.Length > 0, []);
        var (startsRepeat, timesPlayed) = (same.Any(measure => measure.startsRepeat), same.Max(measure => measure.timesPlayed));
        var lengths = same.Select(measure => measure.length).ToList();
        foreach (var measure in same)
            (measure.signs, measure.ending, measure.startsRepeat, measure.timesPlayed, measure.length) =
                (signs, ending, startsRepeat, timesPlayed, lengths.Where(length => length <= measure.Full).Append(measure.length).Max());
    }

    internal void AddLeftHand(Measure left)
    {
        notes.AddRange(left.notes.Select(note => note with { staff = 2 }));
        length = Math.Max(length, left.length);
    }

    /// <summary>Fills a staff that only has the sign for "the same again".</summary>
    /// <param name="staff">0 for all staves.</param>
    private void Repeat(int distance, int staff)
    {
        var from = this;
        for (var i = 0; i < distance && from is not null; i++) from = from._before;
        if (from is null || from == this || from.notes.Count > MostRepeated || notes.Exists(IsHere)) return;
        notes.AddRange(from.notes.FindAll(IsHere));

        bool IsHere(Note note) => staff == 0 || staff == Math.Max(1, note.staff);
    }

    /// <summary>A time signature may be a sum, such as 3+2.</summary>
    private static int Said(IEnumerable<XElement> elements, int otherwise) =>
        elements.FirstOrDefault()?.Value.Split('+').Sum(ScoreText.Number) is > 0 and var number ? number : otherwise;
}
