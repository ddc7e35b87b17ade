/*
 * Checks that FolderAssets finds files inside its folder and treats those outside as missing, both
 * in Exists and in Open. A leading slash means the folder itself, not the root of the disk.
 */
namespace Quenta.Platform.Tests;

public sealed class FolderAssetsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("song.txt", true)]
    [InlineData("/song.txt", true)]
    [InlineData("../secret.txt", false)]
    [InlineData("../assets-old/song.txt", false)]
    public void Files_outside_the_folder_are_missing(string path, bool expected)
    {
        // The name "assets-old" begins like "assets", so comparing only the start of the full
        // paths would let it through.
        foreach (var file in new[] { "assets/song.txt", "assets-old/song.txt", "secret.txt" })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_folder, file))!);
            File.WriteAllText(Path.Combine(_folder, file), "");
        }
        var assets = new FolderAssets(Path.Combine(_folder, "assets"));
        Assert.Equal(expected, assets.Exists(path));
        Assert.Equal(expected, Record.Exception(() => assets.Open(path).Dispose()) is not FileNotFoundException);
    }
}
