/*
 * Converts a string and fret to a pitch, one semitone per fret above the open string.
 */
namespace Quenta.Compiler;

/// <summary>The guitar's neck in standard tuning.</summary>
public static class Neck
{
    public const int LastFret = 19;

    /// <summary>
    /// Index 0 is padding, as strings count from 1.
    /// </summary>
    private static readonly int[] Open = [0, 64, 59, 55, 50, 45, 40];

    public static int Pitch(int @string, int fret) => Open[@string] + fret;

    /// <summary>
    /// Fret 0 discards any finger passed in.
    /// </summary>
    public static Note Note(int @string, int fret, int length, int finger = 0) =>
        new(Pitch(@string, fret), length) { String = @string, Fret = fret, Finger = fret == 0 ? 0 : finger };
}
