using System.Globalization;

namespace Quenta.Compiler;

/// <summary>One line of the table of pieces: what has to stand under a song number.</summary>
/// <param name="Instrument">"guitar", "real-piano" or "virtual-piano".</param>
/// <param name="Drills">How many drills it needs at least.</param>
/// <param name="HasChords">The chords are played on their own, too.</param>
/// <param name="IsVirtual">It has to suit the guitar on the screen: one finger a fret.</param>
public sealed record Order(int Number, string Instrument, int Level, int Drills, bool HasChords, bool IsVirtual, string Title, Plan Plan)
{
    public bool IsPiano => Instrument != "guitar";

    public static IReadOnlyList<Order> Read(string path) =>
        [.. File.ReadLines(path).Skip(1).Select(line => line.Split('\t')).Select(cells => new Order(
            Whole(cells[0]), cells[1], Whole(cells[2]), Whole(cells[3]), cells[4] == "yes", cells[5] == "yes", cells[6], new(cells[7])))];

    private static int Whole(string cell) => int.Parse(cell, CultureInfo.InvariantCulture);
}
