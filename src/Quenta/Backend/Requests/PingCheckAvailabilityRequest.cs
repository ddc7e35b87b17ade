/*
 * Sends one request with the API key and counts only status 200 as reachable.
 */
using System.Collections;

namespace Quenta.Backend;

/// <summary>Whether the server can be reached at all.</summary>
public sealed class PingCheckAvailabilityRequest
{
    private const double LongestWait = 3;

    /// <summary>
    /// False until checkAvailability has run to its end, so read it only afterwards.
    /// </summary>
    public bool available { get; private set; }

    public IEnumerator checkAvailability()
    {
        var asking = BackendClient.Send<APIResponse>($"/ping.checkAvailability?api_key={BackendClient.Escape(BackendClient.API_KEY)}", longestWait: LongestWait);
        yield return asking;
        available = asking.Result.Status == 200;
    }
}
