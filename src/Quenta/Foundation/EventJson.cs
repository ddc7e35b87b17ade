/*
 * Turns an event into one JSON object with its name, the UTC time and an array of parameters. Each
 * parameter gets an object of its own, so two with the same name are both kept. The result has no
 * line breaks, which EventFile needs to store one event per line.
 */
using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>An event as a line of JSON.</summary>
internal static class EventJson
{
    /// <summary>
    /// Leaves letters such as "é" readable; quotes, backslashes and control characters are still
    /// escaped.
    /// </summary>
    private static readonly JsonWriterOptions Options = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string Write(string name, IEnumerable<VadParameter> parameters)
    {
        var text = new ArrayBufferWriter<byte>();
        // The writer must be disposed before the text is read, because that flushes its last
        // bytes.
        using (var json = new Utf8JsonWriter(text, Options))
        {
            json.WriteStartObject();
            json.WriteString("eventName", name);
            json.WriteString("eventTimestamp", Timestamp());
            json.WriteStartArray("parameters");
            foreach (var parameter in parameters)
            {
                json.WriteStartObject();
                Write(json, parameter);
                json.WriteEndObject();
            }
            json.WriteEndArray();
            json.WriteEndObject();
        }
        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    public static string Timestamp() =>
        FrameTime.WallClock.ToUniversalTime().ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);

    private static void Write(Utf8JsonWriter json, VadParameter parameter)
    {
        switch (parameter.Value)
        {
            case string text:
                json.WriteString(parameter.Name, text);
                break;
            case long number:
                json.WriteNumber(parameter.Name, number);
                break;
            // JSON has no NaN or infinity, and WriteNumber throws on them, so they end up as null
            // below.
            case double number when double.IsFinite(number):
                json.WriteNumber(parameter.Name, number);
                break;
            default:
                json.WriteNull(parameter.Name);
                break;
        }
    }
}
