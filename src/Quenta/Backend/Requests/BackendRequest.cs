using System.Collections;

namespace Quenta.Backend;

/// <summary>A request for the player who is logged in. Create a new one for each use, run it as a frame task, then read it.</summary>
public abstract class BackendRequest<T> where T : class
{
    /// <summary>Null if the answer is empty, as for most records that are sent.</summary>
    public T? apiResponse { get; private set; }

    /// <summary>There was no answer, or an unexpected one.</summary>
    public bool requestError { get; protected set; }

    /// <summary>The player's account has no room for some of what was sent.</summary>
    public bool isFull => Status == 413;

    /// <summary>The server works, but doesn't take what was sent.</summary>
    public bool isRefused => isFull || Status == 400;

    /// <summary>0 if there was no answer.</summary>
    protected int Status { get; private set; }

    protected static string Player => BackendClient.PlayerQuery;

    protected IEnumerator Get(string path) => Run(path, null);

    /// <summary>Sends a record. It has arrived if the status is 200, whatever else the answer says.</summary>
    protected IEnumerator Post<TBody>(string path, TBody body) => Run(path, () => WireJson.Write(body));

    /// <summary>Sends JSON, which is created off the main thread.</summary>
    protected IEnumerator Post(string path, Func<string> json) => Run(path, json);

    private IEnumerator Run(string path, Func<string>? json)
    {
        var token = BackendClient.accessToken;
        var sending = BackendClient.Send<T>(path, "TOKEN " + token, json);
        yield return sending;
        // Ignore the answer if the player has logged out in the meantime.
        var (status, content) = token == BackendClient.accessToken ? sending.Result : default;
        Status = status;
        apiResponse = content;
        requestError = status != 200 || (json is null && content is null);
    }
}
