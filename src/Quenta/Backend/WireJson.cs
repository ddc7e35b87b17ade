/*
 * Serializes with metadata generated at compile time by WireRecords, which the modifiers in
 * Options then adapt to the server. Write and Read both fetch this metadata through TypeInfo. On
 * reading, null list elements are dropped and null numbers and flags become 0 or false, so that
 * one null doesn't cost the whole record. On writing, OrderMeasures fixes the order of the fields
 * of a score.
 */
using System.Collections;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>
/// Converts records to and from the server's JSON, using their field names. Missing or null fields keep their default values.
/// </summary>
internal static partial class WireJson
{
    /// <summary>
    /// Modifiers run in the order they are added, so KeepWhatNullWouldReplace meets setters that
    /// LeaveOutNulls has already wrapped.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = WireRecords.Default.WithAddedModifier(LeaveOutNulls).WithAddedModifier(OrderMeasures).WithAddedModifier(StoredJson.KeepWhatNullWouldReplace),
        Converters = { new NullIsZero<int>(), new NullIsZero<float>(), new NullIsZero<bool>() },
    };

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, TypeInfo<T>());

    /// <summary>Null if the text can't be read as such a record.</summary>
    public static T? Read<T>(string text) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize(text, TypeInfo<T>());
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>
    /// Throws NotSupportedException for a type that WireRecords doesn't cover, and Read doesn't
    /// catch that: a new record type needs its own JsonSerializable attribute, unless a listed type
    /// already contains it.
    /// </summary>
    private static JsonTypeInfo<T> TypeInfo<T>() => (JsonTypeInfo<T>)Options.GetTypeInfo(typeof(T));

    private static void LeaveOutNulls(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
            if (property.PropertyType.IsAssignableTo(typeof(IList)) && property.Set is { } set)
                property.Set = (record, value) =>
                {
                    // Runs backwards, so that RemoveAt shifts only elements already checked: in
                    // [a, null, b] index 1 goes and a is still at 0. A null or empty list starts
                    // at -1 and skips the loop.
                    for (var i = ((IList?)value)?.Count - 1 ?? -1; i >= 0; i--)
                        if (((IList)value!)[i] is null)
                            ((IList)value).RemoveAt(i);
                    set(record, value);
                };
    }

    /// <summary>
    /// Fields without an order count as 0 and come first, the measures follow from 1 in the order
    /// of ScoreMeasure.All, and instr with int.MaxValue comes last.
    /// </summary>
    private static void OrderMeasures(JsonTypeInfo type)
    {
        if (type.Type != typeof(APIAnnotationScore)) return;
        foreach (var property in type.Properties)
            if (Array.FindIndex(ScoreMeasure.All, measure => measure.Name == property.Name) is >= 0 and var place)
                property.Order = place + 1;
    }

    private sealed class NullIsZero<T> : JsonConverter<T> where T : struct
    {
        /// <summary>
        /// Comes from WireRecords.Default, which lacks the converters of Options; with those, Read
        /// and Write would call themselves without end.
        /// </summary>
        private static readonly JsonTypeInfo<T> Plain = (JsonTypeInfo<T>)WireRecords.Default.GetTypeInfo(typeof(T))!;

        public override bool HandleNull => true;

        /// <summary>
        /// Without this, null for a number or flag would raise a JsonException, and the whole
        /// record would be read as null.
        /// </summary>
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Null ? default : JsonSerializer.Deserialize(ref reader, Plain);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, value, Plain);
    }

    [JsonSourceGenerationOptions(IncludeFields = true)]
    [JsonSerializable(typeof(LoginResponse))]
    [JsonSerializable(typeof(GetAccountResponse))]
    [JsonSerializable(typeof(APIDailyStatsContainer))]
    [JsonSerializable(typeof(APIAnnotationScoresContainer))]
    [JsonSerializable(typeof(APIDailyProgressContainer))]
    [JsonSerializable(typeof(APIResponse))]
    [JsonSerializable(typeof(APIRelationship))]
    [JsonSerializable(typeof(UserLevel))]
    [JsonSerializable(typeof(BackendDataCache))]
    [JsonSerializable(typeof(Dictionary<string, string>))]
    private sealed partial class WireRecords : JsonSerializerContext;
}
