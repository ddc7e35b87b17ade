using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quenta.Content;

/// <summary>
/// The sections of a score as the catalogue files hold them: JSON text inside a JSON string. Most scores of the
/// catalogue are never opened, so the text stays where it lies in the file until someone asks for its sections.
/// </summary>
public readonly struct SheetText
{
    // What stands between the quotes, escapes and all.
    private readonly ReadOnlyMemory<byte> _escaped;

    private SheetText(ReadOnlyMemory<byte> escaped) => _escaped = escaped;

    public SheetText(List<Rehearsal> sections)
    {
        var text = CatalogueFile.ToJson(new RR { Rehearsals = sections });
        _escaped = JsonEncodedText.Encode(text, CatalogueFile.Encoder).EncodedUtf8Bytes.ToArray();
    }

    public bool IsEmpty => _escaped.IsEmpty;

    internal List<Rehearsal> Read()
    {
        if (IsEmpty) return [];
        var quoted = new byte[_escaped.Length + 2];
        quoted[0] = quoted[^1] = (byte)'"';
        _escaped.CopyTo(quoted.AsMemory(1));
        var reader = new Utf8JsonReader(quoted);
        reader.Read();
        var text = new byte[_escaped.Length];
        return CatalogueFile.FromJson<RR>(text.AsSpan(0, reader.CopyString(text))).Rehearsals;
    }

    /// <summary>Reads texts as slices of the file they come from.</summary>
    internal sealed class Converter(ReadOnlyMemory<byte> file) : JsonConverter<SheetText>
    {
        public override SheetText Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            new(reader.TokenType == JsonTokenType.Null ? default : file.Slice((int)reader.TokenStartIndex + 1, reader.ValueSpan.Length));

        public override void Write(Utf8JsonWriter writer, SheetText value, JsonSerializerOptions options) =>
            writer.WriteRawValue([(byte)'"', .. value._escaped.Span, (byte)'"'], skipInputValidation: true);
    }
}
