/*
 * Reads the packages listed in Quenta.deps.json and checks that the licence files in
 * assets/licences name them.
 */
using System.Text.Json;

namespace Quenta.Tests;

public class LicenceTests
{
    [Fact]
    public void The_license_of_every_shipped_package_ships_too()
    {
        using var packages = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Quenta.deps.json")));
        // A key such as "Some.Lib.NativeAssets.Linux/1.0" becomes "Some.Lib", so native parts
        // share their parent's licence.
        var shipped = packages.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(package => package.Value.GetProperty("type").GetString() == "package")
            .Select(package => package.Name.Split('/')[0].Split(".NativeAssets")[0]).ToHashSet();
        var licensed = Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "assets", "licences"))
            .SelectMany(file => File.ReadLines(file).First().Split(", "));
        // With an empty set, the next check would pass without testing anything.
        Assert.NotEmpty(shipped);
        Assert.Empty(shipped.Except(licensed));
    }
}
