using System.Text.Json;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// The remote values as last heard of: a file of the player's, which is brought up to date from the program's web site where there
/// is one. So a version that is too old stays so without the web.
/// </summary>
internal sealed class RemoteFile(string path)
{
    private const string Name = "remote.json";

    public IReadOnlyDictionary<string, string>? Read() => File.Exists(path) ? Parse(File.ReadAllText(path)) : null;

    /// <summary>Asks the site; true when its answer is a new one.</summary>
    public async Task<bool> Refresh()
    {
        // Whoever could change it on its way could send players anywhere for their next version.
        if (!Uri.TryCreate(PathsInfo.WebSite + Name, UriKind.Absolute, out var address) || (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)) return false;
        var answer = await Device.Web.Send(new WebRequest(address.AbsoluteUri)).ConfigureAwait(false);
        if (!answer.Succeeded) return false;
        try
        {
            if (Parse(answer.Text) is null || (File.Exists(path) && File.ReadAllText(path) == answer.Text)) return false;
            File.WriteAllText(path + ".new", answer.Text);
            File.Move(path + ".new", path, overwrite: true);
            return true;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            ErrorLog.Note($"What {address.Host} says of new versions is not kept: {error.Message}");
            return false;
        }
    }

    private static Dictionary<string, string>? Parse(string text) => StoredJson.Read<Dictionary<string, string>>(text);
}
