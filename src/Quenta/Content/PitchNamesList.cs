using Quenta.Foundation;

namespace Quenta.Content;

public static class PitchNamesList
{
    /// <summary>Intervals from the reference note, by semitones.</summary>
    public static readonly string[] intervalNames = ["I", "♭II", "II", "♭III", "III", "IV", "♭V", "V", "♭VI", "VI", "♭VII", "VII"];

    /// <summary>Names from C, by semitones.</summary>
    private static readonly string[] PitchNames = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    /// <summary>The name of a pitch as shown to the player.</summary>
    public static string NameOf(int pitch) => Shown(PitchNames[(pitch + 12) % 12]);

    /// <summary>A note, string or chord name as shown to the player: "B" or "Bm" in the program begins with an H in some countries.</summary>
    public static string Shown(string name) =>
        name.StartsWith('B') && !name.StartsWith("Bb", StringComparison.Ordinal) ? Localized.String("STRING_B", "B") + name[1..] : name;
}
