using System.Collections;

namespace Quenta.Backend;

/// <summary>One call for the player who is logged in: made for one use, run as a frame task, and read afterwards.</summary>
public abstract class BackendRequest<T> where T : class
{
    /// <summary>What the server said, when it was asked for something.</summary>
    public T? apiResponse { get; private set; }

    /// <summary>No answer came, or not the one that was expected.</summary>
    public bool requestError { get; protected set; }

    /// <summary>0 when no answer came.</summary>
    protected int Status { get; private set; }

    protected static string Player => BackendClient.PlayerQuery;

    /// <summary>Asks for something.</summary>
    protected IEnumerator Get(string path) => Run(path, null);

    /// <summary>Sends a record; of the answer only the status counts.</summary>
    protected IEnumerator Post<TBody>(string path, TBody body) => Run(path, () => WireJson.Write(body));

    /// <summary>What is to be sent is written behind the main thread.</summary>
    protected IEnumerator Post(string path, Func<string> json) => Run(path, json);

    private IEnumerator Run(string path, Func<string>? json)
    {
        var token = BackendClient.accessToken;
        var sending = BackendClient.Send<T>(path, "TOKEN " + token, json);
        yield return sending;
        // An answer for somebody who has logged out meanwhile is none.
        var (status, content) = token == BackendClient.accessToken ? sending.Result : default;
        Status = status;
        apiResponse = content;
        requestError = status != 200 || (json is null && content is null);
    }
}
