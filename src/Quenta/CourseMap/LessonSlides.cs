using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>
/// Creates the slides of a lesson from JSON, which uses the names of the records. Titles are stored in pieces, and arrays of
/// switches as the indices of those that are on.
/// </summary>
internal static class LessonSlides
{
    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new TitleConverter(), new JsonStringEnumConverter<RightHand>(), new JsonStringEnumConverter<LearnType>() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { NameKinds, ReadSwitches } },
    };

    private static readonly string[] Ordinals = ["first", "second", "third", "fourth", "fifth", "sixth"];

    public static IEnumerable<LearnSlide> Read(IEnumerable<JsonObject> slides, bool isVirtualGuitar)
    {
        foreach (var slide in slides)
        {
            if (ForMode(slide, isVirtualGuitar ? "virtual" : "real") is { } fields)
                yield return fields.Deserialize<LearnSlide>(Options)!;
        }
    }

    /// <summary>The reason why a slide can't be created, or null.</summary>
    public static string? FaultOf(JsonObject slide)
    {
        try
        {
            foreach (var isVirtualGuitar in (bool[])[false, true]) _ = Read([slide], isVirtualGuitar).Count();
            return null;
        }
        catch (Exception error)
        {
            // The rest of the message counts lines in a copy of the slide.
            return error.Message.Split(" | ")[0];
        }
    }

    /// <summary>Asks the player for a string (1 is the highest), and tunes it if necessary.</summary>
    public static IEnumerable<LearnSlide> Tuning(int stringNumber) =>
    [
        new LearnSlideTuner
        {
            isTestStringPage = true,
            stringNumber = stringNumber,
            title = Localized.String("LEARN_ALL_OPEN_INTERACTIVE_" + stringNumber, "Play string " + stringNumber),
            voiceHref = $"voices/guitar_play_string_{stringNumber}.mp3",
        },
        new LearnSlideTuner
        {
            instantTransition = true,
            stringNumber = stringNumber,
            voiceHref = $"voices/guitar_lesson_all_open_tune_{Ordinals[stringNumber - 1]}_string.mp3",
        },
    ];

    /// <summary>Plays the first drills of an item.</summary>
    public static IEnumerable<LearnSlide> Drills(string annotationId, int count) => Enumerable.Range(0, count).Select(drill => new LearnSlideGame
    {
        annotationId = $"{annotationId}.drill.{drill}",
        tunerDetectionAlgo = true,
    });

    // A slide with modes appears only in those modes, with the fields given there.
    private static JsonObject? ForMode(JsonObject slide, string mode)
    {
        if (slide["modes"] is not { } modes) return slide;
        if (modes[mode] is not JsonObject additions) return null;
        var joined = (JsonObject)slide.DeepClone();
        joined.Remove("modes");
        foreach (var (name, value) in additions) joined[name] = value?.DeepClone();
        return joined;
    }

    // The kind of a slide is the end of its record's name.
    private static void NameKinds(JsonTypeInfo type)
    {
        if (type.Type != typeof(LearnSlide)) return;
        type.PolymorphismOptions = new JsonPolymorphismOptions { TypeDiscriminatorPropertyName = "kind" };
        foreach (var kind in LearnSlide.Kinds) type.PolymorphismOptions.DerivedTypes.Add(new JsonDerivedType(kind, kind.Name[nameof(LearnSlide).Length..]));
    }

    private static void ReadSwitches(JsonTypeInfo type)
    {
        if (type.Type != typeof(LearnGuitarConfig)) return;
        foreach (var property in type.Properties)
            if (property.Get?.Invoke(new LearnGuitarConfig()) is bool[] switches)
                property.CustomConverter = new SwitchConverter(switches.Length);
    }

    private sealed class TitleConverter : JsonConverter<string>
    {
        public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.StartArray
                ? TitlePiece.Join(CourseData.ReadTitle(ref reader))
                : reader.GetString();

        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    private sealed class SwitchConverter(int count) : JsonConverter<bool[]>
    {
        public override bool[] Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var switches = new bool[count];
            while (reader.Read() && reader.TokenType == JsonTokenType.Number) switches[reader.GetInt32()] = true;
            return switches;
        }

        public override void Write(Utf8JsonWriter writer, bool[] value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
