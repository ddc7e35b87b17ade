using System.Text.RegularExpressions;
using Quenta.Foundation;

namespace Quenta.Content;

public static partial class PitchNamesList
{
    /// <summary>Intervals from the reference note, by semitones.</summary>
    public static readonly string[] intervalNames = ["I", "♭II", "II", "♭III", "III", "IV", "♭V", "V", "♭VI", "VI", "♭VII", "VII"];

    /// <summary>Names from C, by semitones.</summary>
    private static readonly string[] PitchNames = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    /// <summary>The name of a pitch as shown to the player.</summary>
    public static string NameOf(int pitch) => Shown(PitchNames[(pitch + 12) % 12]);

    /// <summary>A note, string or chord name as shown to the player: in some countries, the program's "Bm" is "Hm", and "G/B" is "G/H".</summary>
    public static string Shown(string name) => name.Contains('B') ? NoteB().Replace(name, Localized.String("STRING_B", "B")) : name;

    [GeneratedRegex("(?<=^|/)B(?!b)")]
    private static partial Regex NoteB();
}
