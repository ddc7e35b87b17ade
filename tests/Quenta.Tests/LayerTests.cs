/*
 * Compares the using lines of the source with the table in ARCHITECTURE.md: a folder may use the
 * folders of its own row and of the rows above it, but none from a row further down.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Quenta.Tests;

public class LayerTests
{
    private static readonly string Root = Path.GetFullPath(Path.Combine(Here(), "../.."));

    [Fact]
    public void A_folder_uses_only_its_own_row_and_those_above_in_the_table_of_ARCHITECTURE()
    {
        // Only the first cell of a table line counts, and it may name several folders. Lines
        // without such a name drop out.
        var rows = File.ReadLines(Path.Combine(Root, "ARCHITECTURE.md"))
            .Where(line => line.StartsWith('|'))
            .Select(line => Regex.Matches(line.Split('|')[1], @"src/Quenta/(\w+)`").Select(name => name.Groups[1].Value).ToArray())
            .Where(row => row.Length > 0).ToList();
        var faults = new List<string>();
        foreach (var folder in Directory.GetDirectories(Path.Combine(Root, "src/Quenta")).Select(Path.GetFileName).Except(["bin", "obj"]))
        {
            var row = rows.FindIndex(names => names.Contains(folder));
            if (row < 0) faults.Add($"{folder} is missing in the table");
            foreach (var file in Directory.EnumerateFiles(Path.Combine(Root, "src/Quenta", folder!), "*.cs", SearchOption.AllDirectories))
                faults.AddRange(Regex.Matches(File.ReadAllText(file), @"^using (?:static )?Quenta\.(\w+)", RegexOptions.Multiline)
                    .Select(used => used.Groups[1].Value)
                    .Where(used => used != "Platform" && rows.FindIndex(names => names.Contains(used)) > row)
                    .Select(used => $"{folder}/{Path.GetFileName(file)} uses {used}, which is below"));
        }
        // Comes first, so that a table without readable rows is reported as such and not as one
        // missing folder after another.
        Assert.NotEmpty(rows);
        Assert.Empty(faults);
    }

    /// <summary>
    /// The compiler fills in the path of this source file, so Root leads to the source tree and not
    /// to the build output.
    /// </summary>
    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
