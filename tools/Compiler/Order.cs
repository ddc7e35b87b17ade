namespace Quenta.Compiler;

/// <summary>One line of the table of pieces: what has to stand under a number.</summary>
public sealed record Order(int Number, string Family, string Instrument, int Level, int Drills, bool NeedsChords, bool IsForVirtualGuitar, string Title, string About)
{
    public static IReadOnlyList<Order> Read(string path) =>
        [.. File.ReadLines(path).Skip(1).Select(line => line.Split('\t')).Select(cells => new Order(
            int.Parse(cells[0]), cells[1], cells[2], Whole(cells[3]), Whole(cells[4]), Whole(cells[5]) > 0, cells[6] == "yes", cells[7], cells[8]))];

    private static int Whole(string cell) => cell == "" ? 0 : int.Parse(cell);
}
