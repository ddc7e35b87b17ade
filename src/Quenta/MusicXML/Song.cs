using System.IO.Compression;
using System.Xml;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>A score as notation programs export it, as far as a guitarist needs it: notes on the neck, and chord symbols.</summary>
public sealed class Song
{
    public Song(string path) : this(Load(path))
    {
    }

    public Song(XDocument score)
    {
        title = score.Descendants("work-title").Concat(score.Descendants("movement-title")).FirstOrDefault()?.Value.Trim() ?? "";
        parts = score.Elements("score-partwise").Elements("part").Select(Read).ToArray();
        measures = parts.SelectMany(part => part).ToArray();
    }

    public string title { get; }

    /// <summary>The measures of each player.</summary>
    public Measure[][] parts { get; }

    /// <summary>Of all parts, one after the other.</summary>
    public Measure[] measures { get; }

    public int tempo => measures[0].tempo;

    public int beats => measures[0].beats;

    public int beatType => measures[0].beatType;

    public int divisions => measures[0].divisions;

    private static Measure[] Read(XElement part)
    {
        var hasTablature = part.Descendants("technical").Elements("fret").Any();
        var transpose = part.Descendants("transpose").FirstOrDefault();
        var transposition = (int?)transpose?.Element("chromatic") + 12 * ((int?)transpose?.Element("octave-change") ?? 0) ?? 0;
        return part.Elements("measure").Select(measure => new Measure(measure, !hasTablature, transposition)).ToArray();
    }

    // Scores name a document type on the web, which is neither needed nor to be trusted.
    private static XDocument Load(string path)
    {
        using var file = File.OpenRead(path);
        using var archive = Path.GetExtension(path).Equals(".mxl", StringComparison.OrdinalIgnoreCase) ? new ZipArchive(file) : null;
        using var score = archive is null ? file : ScoreIn(archive).Open();
        using var reader = XmlReader.Create(score, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        return XDocument.Load(reader);
    }

    // A compressed score also holds a folder that tells what is in it.
    private static ZipArchiveEntry ScoreIn(ZipArchive archive) =>
        archive.Entries.FirstOrDefault(entry => !entry.FullName.StartsWith("META-INF", StringComparison.Ordinal) && Path.GetExtension(entry.Name) is ".xml" or ".musicxml")
        ?? throw new InvalidDataException("There is no score in it.");
}
