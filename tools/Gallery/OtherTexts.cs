using Quenta.Platform;

namespace Quenta.Gallery;

/// <summary>The program's files, with a translation from another place, named after its language code, such as "fr.json".</summary>
internal sealed class OtherTexts(IAssets shipped, string file) : IAssets
{
    private bool IsIt(string path) => path.EndsWith("/" + Path.GetFileName(file), StringComparison.Ordinal);

    public bool Exists(string path) => IsIt(path) || shipped.Exists(path);

    public Stream Open(string path) => IsIt(path) ? File.OpenRead(file) : shipped.Open(path);

    public IEnumerable<string> List(string folder) => shipped.List(folder);
}
