using Quenta.Foundation;

namespace Quenta.Content;

public static class PitchNamesList
{
    /// <summary>From the reference note, by semitones.</summary>
    public static readonly string[] intervalNames = ["I", "♭II", "II", "♭III", "III", "IV", "♭V", "V", "♭VI", "VI", "♭VII", "VII"];

    /// <summary>From C, by semitones.</summary>
    private static readonly string[] PitchNames = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    /// <summary>What players call the note.</summary>
    public static string NameOf(int pitch) => Shown(PitchNames[(pitch + 12) % 12]);

    /// <summary>What players call a note, a string or a chord that the program knows as "B" or "Bm": in some countries it is an H.</summary>
    public static string Shown(string name) =>
        name.StartsWith('B') && !name.StartsWith("Bb", StringComparison.Ordinal) ? Localized.String("STRING_B", "B") + name[1..] : name;
}
