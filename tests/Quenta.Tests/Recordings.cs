using Quenta.Platform;

namespace Quenta.Tests;

/// <summary>The shipped files, plus recordings under these paths. They all use the same sound.</summary>
internal sealed class Recordings(IAssets shipped, params string[] paths) : IAssets
{
    public bool Exists(string path) => paths.Contains(path);

    public Stream Open(string path) => shipped.Open(Exists(path) ? "sounds/guitar/45.ogg" : path);

    public IEnumerable<string> List(string folder) => shipped.List(folder);
}
