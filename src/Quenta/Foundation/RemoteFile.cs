using System.Text.Json;
using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>
/// The latest known remote values, in a local file. If the program has a website, they are updated from there. The file keeps an
/// outdated version blocked even when it is offline.
/// </summary>
internal sealed class RemoteFile(string path)
{
    private const string Name = "remote.json";

    public IReadOnlyDictionary<string, string>? Read() => File.Exists(path) ? Parse(File.ReadAllText(path)) : null;

    /// <summary>Requests the values from the website; true if they have changed.</summary>
    public async Task<bool> Refresh()
    {
        // Only over https: otherwise an attacker could change where players get their next version.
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
