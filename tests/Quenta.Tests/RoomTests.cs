/*
 * Reads the floors from the table in ARCHITECTURE.md and checks the using lines of the sources
 * against them. A room's floor is the index of its row, so a larger index stands lower, and a
 * using that points to a larger index is a fault. Faults are gathered first, so one run reports
 * them together.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Quenta.Tests;

public class RoomTests
{
    private static readonly string Root = Path.GetFullPath(Path.Combine(Here(), "../.."));

    [Fact]
    public void A_room_uses_only_its_own_floor_and_those_above_in_the_table_of_ARCHITECTURE()
    {
        // The first cell names the rooms of a floor; rows without a room, such as the header, are
        // dropped.
        var floors = File.ReadLines(Path.Combine(Root, "ARCHITECTURE.md"))
            .Where(line => line.StartsWith('|'))
            .Select(line => Regex.Matches(line.Split('|')[1], @"src/Quenta/(\w+)`").Select(room => room.Groups[1].Value).ToArray())
            .Where(rooms => rooms.Length > 0).ToList();
        var faults = new List<string>();
        foreach (var folder in Directory.GetDirectories(Path.Combine(Root, "src/Quenta")).Select(Path.GetFileName).Except(["bin", "obj"]))
        {
            // An unlisted room gets -1, so its usings of listed rooms count as faults, too.
            var floor = floors.FindIndex(rooms => rooms.Contains(folder));
            if (floor < 0) faults.Add($"{folder} is missing in the table");
            foreach (var file in Directory.EnumerateFiles(Path.Combine(Root, "src/Quenta", folder!), "*.cs", SearchOption.AllDirectories))
                faults.AddRange(Regex.Matches(File.ReadAllText(file), @"^using (?:static )?Quenta\.(\w+)", RegexOptions.Multiline)
                    .Select(used => used.Groups[1].Value)
                    .Where(used => used != "Platform" && floors.FindIndex(rooms => rooms.Contains(used)) > floor)
                    .Select(used => $"{folder}/{Path.GetFileName(file)} uses {used}, which stands below"));
        }
        Assert.NotEmpty(floors);
        Assert.Empty(faults);
    }

    /// <summary>
    /// The compiler fills in the path of this source file, so the sources must still be where they
    /// were built.
    /// </summary>
    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
