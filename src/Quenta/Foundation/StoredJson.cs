/*
 * Turns records into JSON text and back, tolerating stored values that no longer fit. Both
 * directions take their type information from the shared options, whose modifier makes setters
 * ignore null. Reading first tries the text directly; after a failure it parses the text into a
 * tree, removes the value at the reported path and tries again. The removals add up in that one
 * tree until reading succeeds or nothing more can be removed.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;

namespace Quenta.Foundation;

/// <summary>Converts records to and from JSON, using their field names.</summary>
internal static partial class StoredJson
{
    /// <summary>
    /// Each removal costs another full attempt, so this bounds the work: failure 1001 reaches the
    /// caller.
    /// </summary>
    private const int MostOddValues = 1000;

    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        // The default encoder would turn every non-English letter into six characters.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = Records.Default.WithAddedModifier(KeepWhatNullWouldReplace),
    };

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, TypeInfo<T>());

    /// <summary>
    /// Fields missing in the text keep their default values. So do fields with a value of the wrong type, which a later version may
    /// have written.
    /// </summary>
    public static T? Read<T>(string text)
    {
        JsonNode? whole = null;
        for (var tries = 0; ; tries++)
        {
            try
            {
                return whole is null ? JsonSerializer.Deserialize(text, TypeInfo<T>()) : whole.Deserialize(TypeInfo<T>());
            }
            catch (JsonException error) when (tries < MostOddValues && error.Path is { } path)
            {
                // Parsed only after a first failure; text that isn't valid JSON throws here, out
                // of the method.
                whole ??= JsonNode.Parse(text);
                if (!LeaveOut(whole, path)) throw;
            }
        }
    }

    /// <summary>Removes the value at a path such as "$.dailyStats[3].xp".</summary>
    private static bool LeaveOut(JsonNode? node, string path)
    {
        // "$.dailyStats[3].xp" gives dailyStats, 3 and xp: the loop enters the first two, and xp
        // is removed there.
        var steps = Step().Matches(path);
        for (var i = 0; i < steps.Count - 1; i++) node = Enter(node, steps[i].Value);
        // The path "$" has no steps: the root itself doesn't fit, so the caller rethrows.
        if (steps.Count == 0) return false;
        var last = steps[^1].Value;
        if (node is JsonObject record) return record.Remove(last);
        if (node is not JsonArray list || !int.TryParse(last, out var index)) return false;
        // Later elements move down by one, so the next path must come from a new attempt.
        list.RemoveAt(index);
        return true;

        static JsonNode? Enter(JsonNode? node, string step) => node is JsonArray list ? list[int.Parse(step)] : node?[step];
    }

    [GeneratedRegex(@"[^.\[\]'$]+")]
    private static partial Regex Step();

    private static JsonTypeInfo<T> TypeInfo<T>() => (JsonTypeInfo<T>)Options.GetTypeInfo(typeof(T));

    internal static void KeepWhatNullWouldReplace(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
            if (!property.PropertyType.IsValueType && property.Set is { } set)
                property.Set = (record, value) =>
                {
                    // Skipping null keeps the initializer's value, such as an empty list.
                    if (value is not null) set(record, value);
                };
    }

    [JsonSourceGenerationOptions(IncludeFields = true)]
    [JsonSerializable(typeof(UserData))]
    [JsonSerializable(typeof(RunSoFar))]
    [JsonSerializable(typeof(VadPlayerPrefs.UserLoginInfo))]
    [JsonSerializable(typeof(AnnotationLinks))]
    [JsonSerializable(typeof(DetectionInfo))]
    [JsonSerializable(typeof(Dictionary<string, string>))]
    private sealed partial class Records : JsonSerializerContext;
}
