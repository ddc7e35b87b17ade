using System.Globalization;
using System.Xml.Linq;
using Quenta.Content;

namespace Quenta.MusicXML;

/// <summary>Times count in divisions of a quarter note, from the start of the measure.</summary>
public sealed record Note(int time, int duration, int fretNumber, int stringNumber)
{
    /// <summary>It only goes on with the one before it.</summary>
    public bool isTied { get; init; }
}

public sealed record Chord(int time, string name);

/// <summary>A measure; numbers that its text lacks are 0.</summary>
public sealed class Measure
{
    private static readonly int[] Steps = [0, 2, 4, 5, 7, 9, 11];

    /// <param name="placesPitches">The score has no tablature, so that each note goes where it is easiest to reach.</param>
    /// <param name="transposition">Semitones from the written pitches to those that sound.</param>
    public Measure(XElement measure, bool placesPitches = false, int transposition = 0)
    {
        number = Number(measure.Attribute("number")?.Value);
        isPickup = measure.Attribute("implicit")?.Value == "yes";
        // Programs write the tempo beside other directions, or by itself.
        tempo = Number(measure.Elements("direction").Elements("sound").Concat(measure.Elements("sound")).Attributes("tempo").FirstOrDefault()?.Value);
        var attributes = measure.Element("attributes");
        beats = Number(attributes?.Element("time")?.Element("beats")?.Value);
        beatType = Number(attributes?.Element("time")?.Element("beat-type")?.Value);
        divisions = Number(attributes?.Element("divisions")?.Value);

        var (now, onset) = (0, 0);
        foreach (var element in measure.Elements())
        {
            var duration = Number(element.Element("duration")?.Value);
            if (element.Name == "note")
            {
                // A grace note takes no time.
                if (element.Element("grace") is not null) continue;
                // A note marked as part of a chord begins with the one before it.
                if (element.Element("chord") is null) (onset, now) = (now, now + duration);
                if (PlaceOf(element, onset, placesPitches, transposition) is { } place)
                    notes.Add(new Note(onset, duration, place.Fret, place.String) { isTied = element.Elements("tie").Any(tie => tie.Attribute("type")?.Value == "stop") });
            }
            else if (element.Name == "backup") onset = now -= duration;
            else if (element.Name == "forward") onset = now += duration;
            else if (element.Name == "harmony" && element.Element("root") is { } root && root.Element("root-step") is { } step)
                chords.Add(new Chord(now, step.Value + Accidental(Number(root.Element("root-alter")?.Value)) + element.Element("kind")?.Attribute("text")?.Value));
        }
    }

    public int number { get; }

    /// <summary>Shorter than the others, and begins before the first beat.</summary>
    public bool isPickup { get; }

    public int tempo { get; }

    public int beats { get; }

    public int beatType { get; }

    public int divisions { get; }

    public List<Note> notes { get; } = [];

    public List<Chord> chords { get; } = [];

    private (int Fret, int String)? PlaceOf(XElement note, int onset, bool placesPitches, int transposition)
    {
        // Fingerings stand among the technical marks too.
        var technical = note.Elements("notations").Elements("technical").ToList();
        if (technical.Elements("string").FirstOrDefault() is { } line && technical.Elements("fret").FirstOrDefault() is { } fret) return (Number(fret.Value), Number(line.Value));
        if (!placesPitches || note.Element("pitch") is not { } written) return null;
        var pitch = 12 * (Number(written.Element("octave")?.Value) + 1) + Steps["CDEFGAB".IndexOf(written.Element("step")?.Value ?? "C", StringComparison.Ordinal)]
            + Number(written.Element("alter")?.Value) + transposition;
        while (pitch < Technical.OpenStrings[^1]) pitch += 12;
        for (var i = 0; i < Technical.OpenStrings.Length; i++)
            if (Technical.OpenStrings[i] <= pitch && !notes.Exists(other => other.time == onset && other.stringNumber == i + 1))
                return (pitch - Technical.OpenStrings[i], i + 1);
        return null;
    }

    private static string Accidental(int alter) => alter switch { > 0 => "#", < 0 => "b", _ => "" };

    private static int Number(string? text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? (int)number : 0;
}
