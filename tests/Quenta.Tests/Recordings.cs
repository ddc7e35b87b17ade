using Quenta.Platform;

namespace Quenta.Tests;

/// <summary>What ships, and recordings under these paths besides. Any sound will do for them.</summary>
internal sealed class Recordings(IAssets shipped, params string[] paths) : IAssets
{
    public bool Exists(string path) => paths.Contains(path);

    public Stream Open(string path) => shipped.Open(Exists(path) ? "sounds/guitar/45.ogg" : path);

    public IEnumerable<string> List(string folder) => shipped.List(folder);
}
