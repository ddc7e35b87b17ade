using System.IO.Compression;
using System.Xml;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>A score as notation programs export it, as far as a player needs it: notes, where they lie on the neck, and chord symbols.</summary>
public sealed class Song
{
    /// <summary>Bytes. Whole symphonies have fewer.</summary>
    private const int Largest = 30_000_000;

    /// <summary>Elements within elements. Scores have a dozen.</summary>
    private const int Deepest = 100;

    /// <summary>Throws an <see cref="InvalidDataException"/> when the file is no score.</summary>
    public Song(string path) : this(Load(path))
    {
    }

    public Song(XDocument score)
    {
        title = score.Descendants("work-title").Concat(score.Descendants("movement-title")).FirstOrDefault()?.Value.Trim() ?? "";
        Measure[] above = [];
        parts = [.. Parts(score).Select(part => above = Read(part, above)).Where(part => part.Length > 0)];
        measures = [.. parts.SelectMany(part => part)];
        if (measures.Length == 0) throw new InvalidDataException("There are no measures in it.");
    }

    public string title { get; }

    /// <summary>The measures of each player.</summary>
    public Measure[][] parts { get; }

    /// <summary>Of all parts, one after the other.</summary>
    public Measure[] measures { get; }

    /// <summary>The measures of each player, whether the file goes player by player or measure by measure.</summary>
    private static IEnumerable<IEnumerable<XElement>> Parts(XDocument score) => score.Elements("score-partwise").Elements("part").Select(part => part.Elements("measure"))
        .Concat(score.Elements("score-timewise").Elements("measure").Elements("part").GroupBy(part => part.Attribute("id")?.Value)
            .Select(part => part.Select(measure => new XElement("measure", measure.Parent!.Attributes(), measure.Elements()))));

    private static Measure[] Read(IEnumerable<XElement> part, Measure[] above)
    {
        Measure? last = null;
        return [.. part.Select((measure, index) => last = new Measure(measure, last, above.ElementAtOrDefault(index)))];
    }

    // It may come from anywhere: nothing else is opened for it, and neither its size nor its depth can exhaust the program.
    private static XDocument Load(string path)
    {
        using var file = File.OpenRead(path);
        using var text = new MemoryStream();
        if (IsArchive(file))
        {
            using var archive = new ZipArchive(file);
            using var score = ScoreIn(archive).Open();
            Copy(score, text);
        }
        else Copy(file, text);
        try
        {
            using (var reader = Open(text))
                while (reader.Read())
                    if (reader.Depth > Deepest)
                        throw new InvalidDataException("It is nested too deeply.");
            using (var reader = Open(text)) return XDocument.Load(reader);
        }
        catch (XmlException error)
        {
            throw new InvalidDataException(error.Message, error);
        }
    }

    // Scores name a document type on the web, which isn't needed.
    private static XmlReader Open(Stream text)
    {
        text.Position = 0;
        return XmlReader.Create(text, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null });
    }

    private static bool IsArchive(Stream file)
    {
        var isArchive = file.ReadByte() == 'P' && file.ReadByte() == 'K';
        file.Position = 0;
        return isArchive;
    }

    private static void Copy(Stream from, MemoryStream to)
    {
        var buffer = new byte[1 << 16];
        while (from.Read(buffer) is > 0 and var read)
        {
            if (to.Length + read > Largest) throw new InvalidDataException("It is too large.");
            to.Write(buffer, 0, read);
        }
    }

    // A compressed score also holds a folder that tells what is in it.
    private static ZipArchiveEntry ScoreIn(ZipArchive archive) =>
        archive.Entries.FirstOrDefault(entry => !entry.FullName.StartsWith("META-INF", StringComparison.Ordinal) && Path.GetExtension(entry.Name) is ".xml" or ".musicxml")
        ?? throw new InvalidDataException("There is no score in it.");
}
