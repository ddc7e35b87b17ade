namespace Quenta.Listen;

/// <summary>Notes and chords to measure the detector with.</summary>
internal static class Pieces
{
    public static readonly int[] OpenStrings = [40, 45, 50, 55, 59, 64];

    /// <summary>All notes of the neck, in leaps, so that none is mistaken for what is left of the last one.</summary>
    public static readonly int[] EveryNote = [.. Enumerable.Range(0, 49).Select(i => 40 + i * 20 % 49)];

    /// <summary>Three octaves of E major.</summary>
    public static readonly int[] Scale = [.. from octave in new[] { 0, 1, 2 } from step in new[] { 0, 2, 4, 5, 7, 9, 11 } select 40 + 12 * octave + step];

    /// <summary>Open chords, a barre chord and two power chords.</summary>
    public static readonly int[][] Chords =
    [
        [40, 47, 52, 56, 59, 64], [45, 52, 57, 61, 64], [50, 57, 62, 66], [43, 47, 50, 55, 59, 67], [48, 52, 55, 60, 64],
        [45, 52, 57, 60, 64], [40, 47, 52, 55, 59, 64], [50, 57, 62, 65], [41, 48, 53, 57, 60, 65], [40, 47, 52], [45, 52, 57],
    ];

    public static Stroke[] Melody(IEnumerable<int> pitches, double rate) => Strum(pitches.Select(pitch => new[] { pitch }), rate);

    public static Stroke[] Strum(IEnumerable<int[]> chords, double rate) => [.. chords.Select((pitches, i) => new Stroke(0.5 + i / rate, pitches))];

    public static IEnumerable<T> Repeat<T>(this IEnumerable<T> items, int times) => items.SelectMany(item => Enumerable.Repeat(item, times));
}
