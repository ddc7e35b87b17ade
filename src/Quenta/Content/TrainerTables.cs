/*
 * Turns the numbers and chord lists in the trainers' JSON file into annotation ids, grouped by
 * table name and level. The first use of All reads the file and later uses share that dictionary;
 * if reading throws, the next use tries again.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Quenta.Platform;

namespace Quenta.Content;

/// <summary>The exercises of the trainers, read from their file in the assets.</summary>
internal static partial class TrainerTables
{
    /// <summary>Each table's exercise ids, by level.</summary>
    public static Dictionary<string, string[][]> All => field ??= Read();

    private static Dictionary<string, string[][]> Read()
    {
        using var file = Device.Assets.Open("Courses/trainers.json");
        var trainers = JsonSerializer.Deserialize(file, TrainerJson.Default.TrainerFile)!;
        var tables = trainers.Songs.ToDictionary(table => table.Key, table => table.Value.Select(songs => songs.Select(APIClient.MelodyId).ToArray()).ToArray());
        // Family "family" with chords "M,I,IV,V" becomes "song.family,M,I,IV,V.annotation.0", the
        // form that SongNameFormat takes apart at dots and commas. A progression table replaces a
        // song table of the same name.
        foreach (var (name, levels) in trainers.Progressions)
            tables[name] = levels.Select(level => level.Chords.Select(chords => $"song.{level.Family},{chords}.annotation.0").ToArray()).ToArray();
        return tables;
    }

    private sealed record TrainerFile(Dictionary<string, int[][]> Songs, Dictionary<string, ProgressionLevel[]> Progressions);

    private sealed record ProgressionLevel(string Family, string[] Chords);

    [JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
    [JsonSerializable(typeof(TrainerFile))]
    private sealed partial class TrainerJson : JsonSerializerContext;
}
