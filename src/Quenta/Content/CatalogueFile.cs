/*
 * Turns catalogue content into gzipped JSON and back. Read unpacks the whole file into memory,
 * wraps that text in a FileText and deserializes from the same bytes, with a converter that holds
 * the FileText for the scores. Write and ToJson share options that leave out default values, so
 * readers rely on field initializers to restore them.
 */
using System.Buffers.Binary;
using System.Collections;
using System.IO.Compression;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Quenta.Content;

/// <summary>
/// The format of the two catalogue files: gzipped JSON. They contain an <see cref="AnnotationList"/> and a <see
/// cref="ListSongsResponse"/>.
/// </summary>
public static partial class CatalogueFile
{
    public const string Annotations = "allAnnotations.pbdata";
    public const string Songs = "listSongs2.pbdata";

    internal static readonly JavaScriptEncoder Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping;

    private static readonly JsonSerializerOptions Writing = new()
    {
        Encoder = Encoder,
        IncludeFields = true,
        Converters = { new SheetText.Converter(null) },
        TypeInfoResolver = CatalogueJson.Default.WithAddedModifier(LeaveOutDefaults),
    };

    public static T Read<T>(Stream file) => Read<T>(file, out _);

    /// <param name="kept">The text of all scores, which aren't parsed until someone opens them.</param>
    internal static T Read<T>(Stream file, out FileText kept)
    {
        var text = Unpack(file);
        // The deserializer rejects a byte order mark. It is cut off before the FileText is made,
        // so an offset means the same byte in both.
        if (text.Span.StartsWith(Encoding.UTF8.Preamble)) text = text[Encoding.UTF8.Preamble.Length..];
        kept = new FileText(text);
        // The converter is bound to this file's text, so each call needs its own options.
        var options = new JsonSerializerOptions(CatalogueJson.Default.Options) { Converters = { new SheetText.Converter(kept) } };
        return (T)JsonSerializer.Deserialize(text.Span, options.GetTypeInfo(typeof(T)))!;
    }

    public static void Write<T>(Stream file, T content)
    {
        // Disposing the stream writes the end of the gzip data, but leaves the caller's file open.
        using var packed = new GZipStream(file, CompressionLevel.SmallestSize, leaveOpen: true);
        JsonSerializer.Serialize(packed, content, Writing.GetTypeInfo(typeof(T)));
    }

    internal static byte[] ToJson<T>(T record) => JsonSerializer.SerializeToUtf8Bytes(record, Writing.GetTypeInfo(typeof(T)));

    internal static T FromJson<T>(ReadOnlySpan<byte> text) => (T)JsonSerializer.Deserialize(text, CatalogueJson.Default.GetTypeInfo(typeof(T))!)!;

    private static ReadOnlyMemory<byte> Unpack(Stream file)
    {
        var packed = new MemoryStream();
        file.CopyTo(packed);
        // A gzip stream ends with the length of its content.
        var length = BinaryPrimitives.ReadInt32LittleEndian(packed.GetBuffer().AsSpan(0, (int)packed.Length)[^4..]);
        packed.Position = 0;
        using var unpacking = new GZipStream(packed, CompressionMode.Decompress);
        // The stored length only sets the initial capacity, which avoids regrowing the buffer. It
        // wraps at 4 GB and can read as negative, hence the lower limit of 0.
        var text = new MemoryStream(Math.Max(0, length));
        unpacking.CopyTo(text);
        return text.GetBuffer().AsMemory(0, (int)text.Length);
    }

    /// <summary>
    /// Compares each value with that of a newly created object: Available starts as true, so only
    /// false is written. Changing a field's initial value therefore changes the meaning of existing
    /// files that omit it. Empty lists and arrays are left out too.
    /// </summary>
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
    private sealed partial class CatalogueJson : JsonSerializerContext;
}
