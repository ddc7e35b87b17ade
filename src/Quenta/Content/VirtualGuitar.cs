using System.Text.Json;
using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>
/// Decides what can be played on the virtual guitar. When the player chooses it, every drill in the catalogue must be checked at
/// once, so this scans the text of the scores without parsing them into objects.
/// </summary>
internal static class VirtualGuitar
{
    // Nesting depth in the text: sections, measures, voices and events each add a list and an object.
    private const int SectionDepth = 2;
    private const int EventDepth = 8;
    private const int NoteDepth = 10;

    /// <summary>Checks only drills, and items that have drills; everything else is suitable.</summary>
    public static bool checkIsSuitableForVg(Annotation annotation) =>
        annotation.Id.Contains("backing") || annotation.Ann is null && !annotation.Id.Contains("drill") || CanPlay(annotation.Inline.rehrs.ToJson());

    private static bool CanPlay(ReadOnlySpan<byte> score)
    {
        if (score.IsEmpty) return true;
        var (lowest, highest) = (1000, 0);
        var continued = new HashSet<string>();
        var notes = new List<(int Fret, string Finger)>();
        var (id, fret, finger) = ("", 0, "");
        var reader = new Utf8JsonReader(score);
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.PropertyName)
            {
                if (reader.ValueTextEquals("Fret"u8)) fret = Number(ref reader);
                else if (reader.ValueTextEquals("Finger"u8)) finger = Text(ref reader);
                else if (reader.ValueTextEquals("Id"u8) && reader.CurrentDepth == NoteDepth + 1) id = Text(ref reader);
                else if (reader.ValueTextEquals("Tie"u8)) continued.Add(Target(ref reader));
                else if (reader.ValueTextEquals("Mute"u8) && Number(ref reader) > (int)MuteType.Palm) return false;
            }
            else if (reader.TokenType == JsonTokenType.EndObject && reader.CurrentDepth == NoteDepth)
            {
                if (id == "" || !continued.Contains(id)) notes.Add((fret, finger));
                (id, fret, finger) = ("", 0, "");
            }
            else if (reader.TokenType == JsonTokenType.EndObject && reader.CurrentDepth == EventDepth)
            {
                if (!CanGrip(notes)) return false;
                foreach (var note in notes.Where(note => note.Fret > 0))
                    (lowest, highest) = (Math.Min(lowest, note.Fret), Math.Max(highest, note.Fret));
                notes.Clear();
            }
            else if (reader.TokenType == JsonTokenType.EndObject && reader.CurrentDepth == SectionDepth) continued.Clear();
        }
        return highest - lowest < GameInfo.vgFretCount;
    }

    // At most four strings, three of them fretted, each on its own fret and with its own finger. Open strings all count as fret 0,
    // so only one of them fits.
    private static bool CanGrip(List<(int Fret, string Finger)> notes)
    {
        if (notes.Count < 2) return true;
        var fingers = notes.Where(note => note.Fret > 0 && note.Finger != "").Select(note => note.Finger).ToList();
        return notes.Count <= 4 && notes.Count(note => note.Fret > 0) <= 3
            && notes.DistinctBy(note => note.Fret).Count() == notes.Count
            && fingers.Distinct().Count() == fingers.Count;
    }

    private static int Number(ref Utf8JsonReader reader) => reader.Read() && reader.TokenType == JsonTokenType.Number ? reader.GetInt32() : 0;

    private static string Text(ref Utf8JsonReader reader) => reader.Read() && reader.TokenType == JsonTokenType.String ? reader.GetString()! : "";

    // The id inside a tie, which is its only field.
    private static string Target(ref Utf8JsonReader reader) => reader.Read() && reader.Read() ? Text(ref reader) : "";
}
