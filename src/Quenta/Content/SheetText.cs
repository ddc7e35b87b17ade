using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quenta.Content;

/// <summary>
/// The sections of a score as the catalogue files store them: JSON text inside a JSON string. Most scores are never opened, so the
/// text stays in the file's text until someone needs it.
/// </summary>
public readonly struct SheetText
{
    // The string, including quotes and escapes.
    private readonly FileText? _file;
    private readonly int _start;
    private readonly int _length;

    private SheetText(FileText file, int start, int length) => (_file, _start, _length) = (file, start, length);

    public SheetText(List<Rehearsal> sections)
    {
        var text = JsonEncodedText.Encode(CatalogueFile.ToJson(new RR { Rehearsals = sections }), CatalogueFile.Encoder);
        _length = text.EncodedUtf8Bytes.Length + 2;
        _file = new FileText((byte[])[(byte)'"', .. text.EncodedUtf8Bytes, (byte)'"']);
    }

    public bool IsEmpty => _length <= 2;

    private ReadOnlySpan<byte> Quoted => _file is null ? "\"\""u8 : _file.Slice(_start, _length).Span;

    internal List<Rehearsal> Read() => IsEmpty ? [] : CatalogueFile.FromJson<RR>(ToJson()).Rehearsals;

    /// <summary>The unescaped text; empty if there is none.</summary>
    internal ReadOnlySpan<byte> ToJson()
    {
        if (IsEmpty) return [];
        var reader = new Utf8JsonReader(Quoted);
        reader.Read();
        var text = new byte[_length];
        return text.AsSpan(0, reader.CopyString(text));
    }

    /// <summary>Reads texts as slices of their file.</summary>
    internal sealed class Converter(FileText? file) : JsonConverter<SheetText>
    {
        public override SheetText Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Null ? default : new(file!, (int)reader.TokenStartIndex, reader.ValueSpan.Length + 2);

        public override void Write(Utf8JsonWriter writer, SheetText value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.Quoted, skipInputValidation: true);
    }
}
