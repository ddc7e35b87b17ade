/*
 * Reads the course and lesson files from the app's assets and keeps the results in memory. Each
 * file is read on first use, and later callers get the same row and lesson objects, so a change to
 * one is seen by all. Lessons are indexed by script name, which must be unique, or the first
 * access throws.
 */
using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Quenta.Platform;

namespace Quenta.CourseMap;

/// <summary>The courses and lessons, as stored in their files.</summary>
internal static partial class CourseData
{
    private const string Folder = "Courses/";

    /// <summary>
    /// Two threads that ask for a new course at once may both read its file, but GetOrAdd gives
    /// both the same array.
    /// </summary>
    private static readonly ConcurrentDictionary<string, CourseRow[]> Courses = [];

    /// <summary>Lessons by script name.</summary>
    public static Dictionary<string, LessonScript> Lessons => field ??= Read(CourseJson.Default.LessonScriptArray, "lessons").ToDictionary(lesson => lesson.Script);

    public static IEnumerable<CourseRow> RowsOfAllCourses => new[] { "real-guitar", "virtual-guitar", "piano", "virtual-piano" }.SelectMany(Course);

    /// <summary>Complete lessons that wait for a course.</summary>
    public static IEnumerable<LessonScript> LessonsOnNoCourse => Lessons.Values.ExceptBy(RowsOfAllCourses.Select(row => row.Script), lesson => lesson.Script);

    /// <summary>The rows of a course, in course order.</summary>
    public static CourseRow[] Course(string name) => Courses.GetOrAdd(name, static name => Read(CourseJson.Default.CourseRowArray, name));

    /// <summary>
    /// Leaves the reader on the last token of the title, as a JSON converter must. The generated
    /// type information is private to this class, so other code reads titles through here.
    /// </summary>
    public static TitlePiece[] ReadTitle(ref Utf8JsonReader reader) => JsonSerializer.Deserialize(ref reader, CourseJson.Default.TitlePieceArray)!;

    /// <summary>
    /// The name is the file name without its extension: "piano" opens Courses/piano.json.
    /// </summary>
    private static T Read<T>(JsonTypeInfo<T> type, string name)
    {
        using var file = Device.Assets.Open($"{Folder}{name}.json");
        return JsonSerializer.Deserialize(file, type)!;
    }

    [JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, UseStringEnumConverter = true)]
    [JsonSerializable(typeof(CourseRow[]))]
    [JsonSerializable(typeof(LessonScript[]))]
    private sealed partial class CourseJson : JsonSerializerContext;
}
