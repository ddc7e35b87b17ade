using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quenta.Content;

/// <summary>
/// The sections of a score as the catalogue files hold them: JSON text inside a JSON string. Most scores of the
/// catalogue are never opened, so the text stays where it lies in the file until someone asks for its sections.
/// </summary>
public readonly struct SheetText
{
    // The string with its quotes and escapes.
    private readonly ReadOnlyMemory<byte> _string;

    private SheetText(ReadOnlyMemory<byte> quoted) => _string = quoted;

    public SheetText(List<Rehearsal> sections)
    {
        var text = JsonEncodedText.Encode(CatalogueFile.ToJson(new RR { Rehearsals = sections }), CatalogueFile.Encoder);
        _string = (byte[])[(byte)'"', .. text.EncodedUtf8Bytes, (byte)'"'];
    }

    public bool IsEmpty => _string.Length <= 2;

    internal List<Rehearsal> Read() => IsEmpty ? [] : CatalogueFile.FromJson<RR>(ToJson()).Rehearsals;

    /// <summary>The text itself; empty when there is none.</summary>
    internal ReadOnlySpan<byte> ToJson()
    {
        if (IsEmpty) return [];
        var reader = new Utf8JsonReader(_string.Span);
        reader.Read();
        var text = new byte[_string.Length];
        return text.AsSpan(0, reader.CopyString(text));
    }

    /// <summary>Reads texts as slices of the file they come from.</summary>
    internal sealed class Converter(ReadOnlyMemory<byte> file) : JsonConverter<SheetText>
    {
        public override SheetText Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Null ? default : new(file.Slice((int)reader.TokenStartIndex, reader.ValueSpan.Length + 2));

        public override void Write(Utf8JsonWriter writer, SheetText value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.IsEmpty ? "\"\""u8 : value._string.Span, skipInputValidation: true);
    }
}
