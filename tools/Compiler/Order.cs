using System.Globalization;

namespace Quenta.Compiler;

/// <summary>One line of the table of pieces: the requirements for a song number.</summary>
/// <param name="Instrument">"guitar", "real-piano" or "virtual-piano".</param>
/// <param name="Drills">The minimum number of drills.</param>
/// <param name="HasChords">The chords are also played separately.</param>
/// <param name="IsVirtual">The piece must be playable on the on-screen guitar: one finger per fret.</param>
public sealed record Order(int Number, string Instrument, int Level, int Drills, bool HasChords, bool IsVirtual, string Title, Plan Plan)
{
    public bool IsPiano => Instrument != "guitar";

    public static IReadOnlyList<Order> Read(string path) =>
        [.. File.ReadLines(path).Skip(1).Select(line => line.Split('\t')).Select(cells => new Order(
            Whole(cells[0]), cells[1], Whole(cells[2]), Whole(cells[3]), cells[4] == "yes", cells[5] == "yes", cells[6], new(cells[7])))];

    private static int Whole(string cell) => int.Parse(cell, CultureInfo.InvariantCulture);
}
