namespace Quenta.Platform;

/// <summary>The read-only files that ship with the program. Paths are relative, with forward slashes.</summary>
public interface IAssets
{
    bool Exists(string path);

    /// <summary>Throws <see cref="FileNotFoundException"/> if the file is missing.</summary>
    Stream Open(string path);

    /// <summary>The names of the files in a folder, sorted; empty if there is no such folder.</summary>
    IEnumerable<string> List(string folder);
}

public sealed class FolderAssets(string root) : IAssets
{
    private readonly string _root = Path.GetFullPath(root);

    public bool Exists(string path) => Locate(path) is { } file && File.Exists(file);

    public Stream Open(string path) =>
        File.OpenRead(Locate(path) ?? throw new FileNotFoundException("Not an asset: " + path));

    public IEnumerable<string> List(string folder) =>
        Locate(folder) is { } full && Directory.Exists(full)
            ? Directory.EnumerateFiles(full).Select(Path.GetFileName).OfType<string>().Order(StringComparer.Ordinal)
            : [];

    // A path that leads out of the folder counts as missing: it may come from outside the program.
    private string? Locate(string path)
    {
        var full = Path.GetFullPath(Path.Combine(_root, path.TrimStart('/')));
        return full.StartsWith(_root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? full : null;
    }
}

public static class AssetReading
{
    public static byte[] ReadBytes(this IAssets assets, string path)
    {
        using var stream = assets.Open(path);
        using var copy = new MemoryStream();
        stream.CopyTo(copy);
        return copy.ToArray();
    }
}
