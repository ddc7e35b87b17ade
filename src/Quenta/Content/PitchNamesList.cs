namespace Quenta.Content;

public static class PitchNamesList
{
    /// <summary>From C, by semitones.</summary>
    public static readonly string[] pitchNames = ["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"];

    /// <summary>From the reference note, by semitones.</summary>
    public static readonly string[] intervalNames = ["I", "♭II", "II", "♭III", "III", "IV", "♭V", "V", "♭VI", "VI", "♭VII", "VII"];
}
