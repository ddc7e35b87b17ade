using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Quenta.Foundation;

/// <summary>Records as JSON, under the names of their fields.</summary>
internal static partial class StoredJson
{
    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        // The default encoder would turn every letter outside English into six characters.
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = Records.Default.WithAddedModifier(KeepWhatNullWouldReplace),
    };

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, TypeInfo<T>());

    /// <summary>Fields that the text lacks keep the values of a new record.</summary>
    public static T? Read<T>(string text) => JsonSerializer.Deserialize(text, TypeInfo<T>());

    private static JsonTypeInfo<T> TypeInfo<T>() => (JsonTypeInfo<T>)Options.GetTypeInfo(typeof(T));

    internal static void KeepWhatNullWouldReplace(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
            if (!property.PropertyType.IsValueType && property.Set is { } set)
                property.Set = (record, value) =>
                {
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
