using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Quenta.Platform;

namespace Quenta.CourseMap;

/// <summary>The courses, lessons and trainers as their files in the assets hold them.</summary>
internal static partial class CourseData
{
    private const string Folder = "Courses/";

    private static readonly ConcurrentDictionary<string, CourseRow[]> Courses = [];

    private static readonly Lazy<Dictionary<string, LessonScript>> LessonScripts =
        new(() => Read(CourseJson.Default.LessonScriptArray, "lessons").ToDictionary(lesson => lesson.Script));

    private static readonly Lazy<Dictionary<string, string[][]>> TrainerTables = new(ReadTrainers);

    /// <summary>By script name.</summary>
    public static Dictionary<string, LessonScript> Lessons => LessonScripts.Value;

    /// <summary>By table name: the ids of each level's exercises.</summary>
    public static Dictionary<string, string[][]> Trainers => TrainerTables.Value;

    /// <summary>The rows of a course, in course order.</summary>
    public static CourseRow[] Course(string name) => Courses.GetOrAdd(name, static name => Read(CourseJson.Default.CourseRowArray, name));

    /// <summary>The id of a song's melody.</summary>
    public static string AnnotationId(int song) => $"song.{song}.annotation.0";

    public static TitlePiece[] ReadTitle(ref Utf8JsonReader reader) => JsonSerializer.Deserialize(ref reader, CourseJson.Default.TitlePieceArray)!;

    private static Dictionary<string, string[][]> ReadTrainers()
    {
        var trainers = Read(CourseJson.Default.TrainerFile, "trainers");
        var tables = trainers.Songs.ToDictionary(table => table.Key, table => table.Value.Select(songs => songs.Select(AnnotationId).ToArray()).ToArray());
        foreach (var (name, levels) in trainers.Progressions)
            tables[name] = levels.Select(level => level.Chords.Select(chords => $"song.{level.Family},{chords}.annotation.0").ToArray()).ToArray();
        return tables;
    }

    private static T Read<T>(JsonTypeInfo<T> type, string name)
    {
        using var file = Device.Assets.Open($"{Folder}{name}.json");
        return JsonSerializer.Deserialize(file, type)!;
    }

    private sealed record TrainerFile(Dictionary<string, int[][]> Songs, Dictionary<string, ProgressionLevel[]> Progressions);

    private sealed record ProgressionLevel(string Family, string[] Chords);

    [JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, UseStringEnumConverter = true)]
    [JsonSerializable(typeof(CourseRow[]))]
    [JsonSerializable(typeof(LessonScript[]))]
    [JsonSerializable(typeof(TrainerFile))]
    private sealed partial class CourseJson : JsonSerializerContext;
}
