using System.Globalization;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>Times count in divisions of a quarter note, from the start of the measure.</summary>
public sealed record Note(int time, int duration, int fretNumber, int stringNumber);

public sealed record Chord(int time, string name);

/// <summary>A measure; numbers that its text lacks are 0.</summary>
public sealed class Measure
{
    public Measure(XElement measure)
    {
        number = Number(measure.Attribute("number")?.Value);
        tempo = Number(measure.Element("direction")?.Element("sound")?.Attribute("tempo")?.Value);
        var attributes = measure.Element("attributes");
        if (attributes?.Element("time") is { } time)
        {
            beats = Number(time.Element("beats")?.Value);
            beatType = Number(time.Element("beat-type")?.Value);
            divisions = Number(attributes.Element("divisions")?.Value);
        }

        var (now, onset) = (0, 0);
        foreach (var element in measure.Elements())
        {
            var duration = Number(element.Element("duration")?.Value);
            if (element.Name == "note")
            {
                // A note marked as part of a chord begins with the one before it.
                if (element.Element("chord") is null) (onset, now) = (now, now + duration);
                if (element.Element("notations")?.Element("technical") is { } technical)
                    notes.Add(new Note(onset, duration, Number(technical.Element("fret")?.Value), Number(technical.Element("string")?.Value)));
            }
            else if (element.Name == "backup") onset = now -= duration;
            else if (element.Name == "harmony" && element.Element("root")?.Element("root-step") is { } root)
                chords.Add(new Chord(now, root.Value + element.Element("kind")?.Attribute("text")?.Value));
        }
    }

    public int number { get; }

    public int tempo { get; }

    public int beats { get; }

    public int beatType { get; }

    public int divisions { get; }

    public List<Note> notes { get; } = [];

    public List<Chord> chords { get; } = [];

    private static int Number(string? text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? (int)number : 0;
}
