using System.Collections;
using System.IO.Compression;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Quenta.Content;

/// <summary>
/// The form of the two catalogue files: gzip of JSON. They hold an <see cref="AnnotationList"/> and a <see cref="ListSongsResponse"/>.
/// </summary>
public static partial class CatalogueFile
{
    public const string Annotations = "allAnnotations.pbdata";
    public const string Songs = "listSongs2.pbdata";

    private static readonly JsonSerializerOptions writing = new()
    {
        IncludeFields = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = Json.Default.WithAddedModifier(LeaveOutDefaults),
    };

    public static T Read<T>(Stream file)
    {
        using var text = new GZipStream(file, CompressionMode.Decompress);
        return (T)JsonSerializer.Deserialize(text, typeof(T), Json.Default)!;
    }

    public static void Write<T>(Stream file, T content)
    {
        using var text = new GZipStream(file, CompressionLevel.SmallestSize, leaveOpen: true);
        JsonSerializer.Serialize(text, content, writing.GetTypeInfo(typeof(T)));
    }

    /// <summary>The text to store in <see cref="MusicSheet.rehrs"/>.</summary>
    public static string SectionsToText(List<Rehearsal> sections) =>
        JsonSerializer.Serialize(new RR { Rehearsals = sections }, writing.GetTypeInfo(typeof(RR)));

    internal static List<Rehearsal>? SectionsFromText(string text) =>
        JsonSerializer.Deserialize(text, Json.Default.RR)?.Rehearsals;

    private static void LeaveOutDefaults(JsonTypeInfo type)
    {
        if (type.CreateObject?.Invoke() is not { } fresh) return;
        foreach (var property in type.Properties)
        {
            var usual = property.Get?.Invoke(fresh);
            property.ShouldSerialize = (_, value) => !Equals(value, usual) && value is not ICollection { Count: 0 };
        }
    }

    [JsonSourceGenerationOptions(IncludeFields = true)]
    [JsonSerializable(typeof(AnnotationList))]
    [JsonSerializable(typeof(ListSongsResponse))]
    [JsonSerializable(typeof(RR))]
    private sealed partial class Json : JsonSerializerContext;
}
