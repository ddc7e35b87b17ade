using System.Xml;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>A score as notation programs export it, as far as a guitarist needs it: tablature and chord symbols.</summary>
public sealed class Song
{
    public Song(string path) : this(Load(path))
    {
    }

    public Song(XDocument score) =>
        measures = score.Elements("score-partwise").Elements("part").Elements("measure").Select(measure => new Measure(measure)).ToArray();

    /// <summary>Of all parts, one after the other.</summary>
    public Measure[] measures { get; }

    public int tempo => measures[0].tempo;

    public int beats => measures[0].beats;

    public int beatType => measures[0].beatType;

    public int divisions => measures[0].divisions;

    // Scores name a document type on the web, which is neither needed nor to be trusted.
    private static XDocument Load(string path)
    {
        using var reader = XmlReader.Create(path, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        return XDocument.Load(reader);
    }
}
