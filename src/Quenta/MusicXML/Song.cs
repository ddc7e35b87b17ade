using System.IO.Compression;
using System.Text;
using System.Text.Unicode;
using System.Xml;
using System.Xml.Linq;

namespace Quenta.MusicXML;

/// <summary>
/// A score exported from a notation program, reduced to what a player needs: notes, their positions on the neck, and chord symbols.
/// </summary>
public sealed class Song
{
    /// <summary>In bytes. Entire symphonies are smaller.</summary>
    private const int Largest = 30_000_000;

    /// <summary>Nesting depth of elements. Scores have about a dozen.</summary>
    private const int Deepest = 100;

    // Old programs write in the encoding of their Windows.
    static Song() => Encoding.RegisterProvider(CodePagesEncodingProvider.Instance);

    /// <summary>
    /// Throws an <see cref="InvalidDataException"/> if the file isn't a score, and a <see cref="TooLongException"/> if it is too large.
    /// </summary>
    public Song(string path) : this(Load(path))
    {
    }

    public Song(XDocument score)
    {
        // Some titles have several lines.
        title = string.Join(' ', (score.Descendants("work-title").Concat(score.Descendants("movement-title")).FirstOrDefault()?.Value ?? "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        parts = Read(score);
        measures = [.. parts.SelectMany(part => part.measures)];
        if (measures.Length == 0) throw new InvalidDataException("There are no measures in it.");
    }

    public string title { get; }

    public Part[] parts { get; }

    /// <summary>The measures of all parts, one part after the other.</summary>
    public Measure[] measures { get; }

    private static Part[] Read(XDocument score)
    {
        var list = score.Descendants("score-part").ToLookup(part => part.Attribute("id")?.Value);
        var divisions = NoteReader.CommonDivisions(score);
        var all = Parts(score).ToList();
        var parts = new List<Part>();
        Part? above = null;
        foreach (var (id, measures) in all)
        {
            var written = measures.ToList();
            if (written.Count > ScoreSheet.MostMeasures) throw new TooLongException($"It has {written.Count} measures.");
            var part = new Part(list[id].FirstOrDefault(), written, new NoteReader(divisions), above);
            // A left hand isn't in the list, and doesn't go on in the next pianist's part.
            if (parts.LastOrDefault() == above && above?.GoesOnIn(part, areAlone: all.Count == 2) == true) above.AddLeftHand(part);
            else parts.Add(part);
            above = part;
        }
        for (var i = 0; i < parts.Select(part => part.measures.Length).DefaultIfEmpty().Max(); i++)
            Measure.Align([.. parts.Where(part => i < part.measures.Length).Select(part => part.measures[i])]);
        foreach (var part in parts) JumpSigns.TellCodasApart(part.measures.Select(measure => measure.signs));
        return [.. parts.Where(part => part.measures.Length > 0)];
    }

    /// <summary>The measures of each part. Files are ordered by part or by measure.</summary>
    private static IEnumerable<(string? Id, IEnumerable<XElement> Measures)> Parts(XDocument score) =>
        score.Elements("score-partwise").Elements("part").Select(part => (part.Attribute("id")?.Value, part.Elements("measure")))
            .Concat(score.Elements("score-timewise").Elements("measure").Elements("part").GroupBy(part => part.Attribute("id")?.Value)
                .Select(part => (part.Key, part.Select(measure => new XElement("measure", measure.Parent!.Attributes(), measure.Elements())))));

    // The file may come from anywhere, so it can't open other files, and its size and depth are limited.
    private static XDocument Load(string path)
    {
        using var file = File.OpenRead(path);
        if (!IsArchive(file)) return Load(file);
        using var archive = new ZipArchive(file);
        using var score = ScoreIn(archive).Open();
        return Load(score);
    }

    private static XDocument Load(Stream file)
    {
        using var text = new MemoryStream();
        Copy(file, text);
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

    // Scores refer to a document type on the web, which isn't needed.
    private static XmlReader Open(MemoryStream text)
    {
        text.Position = 0;
        var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null };
        // If the word can be read like this, the file isn't in UTF-16: some programs write it by mistake.
        var head = Encoding.ASCII.GetString(text.GetBuffer(), 0, (int)Math.Min(100, text.Length)).Replace('\'', '"');
        if (Says("utf-16")) return XmlReader.Create(new StreamReader(text), settings);
        // Others write umlauts as Windows does, but say UTF-8, or nothing, which means the same. A real UTF-16 file has zeros here.
        var isUtf8 = Says("utf-8") || (!head.Contains("encoding=") && !head.Contains('\0'));
        return isUtf8 && !Utf8.IsValid(text.GetBuffer().AsSpan(0, (int)text.Length))
            ? XmlReader.Create(new StreamReader(text, Encoding.GetEncoding(1252)), settings)
            : XmlReader.Create(text, settings);

        bool Says(string encoding) => head.Contains($"\"{encoding}\"", StringComparison.OrdinalIgnoreCase);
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
            if (to.Length + read > Largest) throw new TooLongException("It is too large.");
            to.Write(buffer, 0, read);
        }
    }

    // The archive may have other files, such as separate parts or an earlier version.
    private static ZipArchiveEntry ScoreIn(ZipArchive archive) => Named(archive)
        ?? archive.Entries.FirstOrDefault(entry => !entry.FullName.StartsWith("META-INF", StringComparison.Ordinal) && Path.GetExtension(entry.Name) is ".xml" or ".musicxml")
        ?? throw new InvalidDataException("There is no score in it.");

    private static ZipArchiveEntry? Named(ZipArchive archive)
    {
        if (archive.GetEntry("META-INF/container.xml") is not { } entry) return null;
        using var container = entry.Open();
        // The first file is the score; others are the same in other formats, such as a picture.
        return Load(container).Descendants().FirstOrDefault(file => file.Name.LocalName == "rootfile")?.Attribute("full-path") is { } path ? archive.GetEntry(path.Value) : null;
    }
}
