/*
 * Turns pieces into two gzip-compressed JSON files. The first has an entry with a score for every
 * arrangement and drill; the second groups the songs by level and leaves the scores out. Write
 * passes a callback for each file to Save, which owns the streams and the outer JSON object.
 * Entries in the two files are matched by the strings from Id, so both must keep using it.
 */
using System.IO.Compression;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Quenta.Compiler;

/// <summary>One arrangement with its drills.</summary>
public sealed record Part(Score Score, IReadOnlyList<Score> Drills);

/// <summary>Everything the program plays under one song number.</summary>
public sealed record Piece(int Number, int Level, string Instrument, string Title, Part Melody)
{
    /// <summary>The chords for the melody.</summary>
    public Part? Rhythm { get; init; }

    public Score? Drums { get; init; }

    /// <summary>Appears in the song list.</summary>
    public bool IsSong { get; init; }

    public bool IsMinor { get; init; }

    /// <summary>"finger", "plectrum" or empty.</summary>
    public string Playstyle { get; init; } = "";

    /// <summary>The name of the piece's sound files and picture.</summary>
    public string Name { get; init; } = "";
}

/// <summary>Writes pieces in the program's format: compressed JSON, which contains the scores as JSON text.</summary>
public static class Catalogue
{
    public static void Write(IReadOnlyCollection<Piece> pieces, string folder)
    {
        Directory.CreateDirectory(folder);
        Save(Path.Combine(folder, "allAnnotations.pbdata"), json =>
        {
            json.WriteStartArray("Values");
            foreach (var piece in pieces)
            {
                Arrangement(json, piece, 0, piece.Melody);
                if (piece.Rhythm is { } rhythm) Arrangement(json, piece, 1, rhythm);
                if (piece.Drums is { } drums) Arrangement(json, piece, 2, new(drums, []));
            }
            json.WriteEndArray();
        });
        Save(Path.Combine(folder, "listSongs2.pbdata"), json =>
        {
            json.WriteStartArray("Songs");
            var songs = pieces.Where(piece => piece.IsSong).ToLookup(piece => piece.Level);
            // At least one piece must be a song, because Max throws on an empty sequence. A level
            // without songs still gets an object with an empty array, since a lookup returns
            // nothing for a missing key. Songs below level 1 are left out.
            for (var level = 1; level <= songs.Max(group => group.Key); level++)
            {
                json.WriteStartObject();
                json.WriteString("Id", $"level.{level}");
                json.WriteString("DisplayName", $"Level {level}");
                json.WriteStartArray("Annotations");
                foreach (var piece in songs[level]) Annotation(json, piece, Id(piece, 0), piece.Melody.Score, piece.Melody.Drills.Count, hasScore: false);
                json.WriteEndArray();
                json.WriteEndObject();
            }
            json.WriteEndArray();
        });
    }

    /// <summary>
    /// The arrangement is 0 for the melody, 1 for the rhythm and 2 for the drums: the rhythm of
    /// piece 12 is "song.12.annotation.1".
    /// </summary>
    private static string Id(Piece piece, int arrangement) => $"song.{piece.Number}.annotation.{arrangement}";

    private static void Arrangement(Utf8JsonWriter json, Piece piece, int arrangement, Part part)
    {
        var id = Id(piece, arrangement);
        Annotation(json, piece, id, part.Score, part.Drills.Count);
        // Each drill is an entry of its own, with 0 drills so that it gets no list. The suffix
        // must match the one that Annotation writes into "Href".
        for (var i = 0; i < part.Drills.Count; i++) Annotation(json, piece, $"{id}.drill.{i}", part.Drills[i], 0);
    }

    private static void Annotation(Utf8JsonWriter json, Piece piece, string id, Score score, int drills, bool hasScore = true)
    {
        // Whole seconds, but at least 1: a score of 0.3 seconds would otherwise round to 0.
        var seconds = Math.Max(1, (int)Math.Round(score.Seconds));
        json.WriteStartObject();
        json.WriteString("Id", id);
        if (piece.IsMinor) json.WriteBoolean("isMinorKey", true);
        json.WriteNumber("Difficulty", piece.Level);
        json.WriteNumber("Duration", seconds);
        if (drills > 0)
        {
            json.WriteStartObject("Ann");
            json.WriteString("Href", string.Join(',', Enumerable.Range(0, drills).Select(i => $"{id}.drill.{i}")));
            json.WriteEndObject();
        }
        json.WriteString("DisplyName", piece.Title);
        if (piece.Name != "") json.WriteString("TrackHref", piece.Name + ".mp3");

        json.WriteStartObject("Inline");
        json.WriteString("Id", id);
        json.WriteString("Instrument", piece.Instrument);
        json.WriteStartObject("Duration");
        json.WriteNumber("Seconds", seconds);
        json.WriteEndObject();
        json.WriteString("Playstyle", piece.Playstyle);
        json.WriteString("DisplayName", piece.Title);
        // The flag is true for an arrangement with drills and for the drills themselves, which are
        // known by their id. It is false for an arrangement without drills, such as the drums.
        if (hasScore) json.WriteString("rehrs", Sheet.Text(score, isPlayed: drills > 0 || id.Contains("drill", StringComparison.Ordinal)));
        json.WriteEndObject();
        json.WriteEndObject();
    }

    private static void Save(string path, Action<Utf8JsonWriter> write)
    {
        using var file = File.Create(path);
        using var zip = new GZipStream(file, CompressionLevel.Optimal);
        using var json = new Utf8JsonWriter(zip, new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping });
        json.WriteStartObject();
        write(json);
        json.WriteEndObject();
    }
}
