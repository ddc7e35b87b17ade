/*
 * Sends a request and returns the last answer, following redirections itself in a loop. Each round
 * checks whether the address may receive the request, asks the server, and then either returns the
 * answer or goes on to the next address. A refused address or an exception ends in
 * WebResponse.None, so callers look at the status instead of catching. The client is shared by all
 * requests, so what belongs to one of them, such as its time limit, is kept out of it.
 */
namespace Quenta.Platform;

/// <summary>
/// The real web. The log names only the server of a request, because everything else may contain secrets. Headers and bodies are
/// sent only to the server that was asked, and only over https, except on this machine.
/// </summary>
public sealed class HttpWeb : IWeb
{
    private const int LargestAnswer = 64 << 20;
    private const int MostRedirections = 5;

    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = System.Net.DecompressionMethods.All,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        UseCookies = false,
        AllowAutoRedirect = false,
    })
    {
        // Send cancels through a token instead, so that each request can have a limit of its own.
        Timeout = System.Threading.Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = LargestAnswer,
    };

    public async Task<WebResponse> Send(WebRequest request)
    {
        if (!WebAddress.IsSafe(request.Address)) return WebResponse.None;
        var address = new Uri(request.Address);
        try
        {
            // One limit spans the whole chain of redirections; it doesn't start again with each
            // server.
            using var timeout = new CancellationTokenSource(request.Timeout);
            for (var redirections = 0; ; redirections++)
            {
                if (!MaySend(request, address)) return WebResponse.None;
                using var answer = await Ask(request, address, timeout.Token).ConfigureAwait(false);
                // Counting starts at 0, so at most six requests go out, and the sixth answer is
                // returned even if it redirects again.
                if (redirections == MostRedirections || Redirection(request, address, answer) is not { } next)
                    return new WebResponse((int)answer.StatusCode, await answer.Content.ReadAsByteArrayAsync(timeout.Token).ConfigureAwait(false));
                // This changes a copy, not the caller's request. The headers stay dropped even if
                // a later redirection leads back to the first server.
                if (!IsSameServer(address, next)) request = request with { Headers = [] };
                address = next;
            }
        }
        catch (Exception error)
        {
            var why = error is OperationCanceledException ? FormattableString.Invariant($"no answer within {request.Timeout.TotalSeconds} s") : error.GetBaseException().Message;
            ErrorLog.Note($"A request to {address.Host} failed: {why}");
            return WebResponse.None;
        }
    }

    private static bool MaySend(WebRequest request, Uri address)
    {
        if (address.Scheme == Uri.UriSchemeHttps || address.IsLoopback || (request.Headers.Count == 0 && request.Body is null)) return true;
        ErrorLog.Write($"Nothing secret is sent to {address.Host}, for its address doesn't begin with https");
        return false;
    }

    private static async Task<HttpResponseMessage> Ask(WebRequest request, Uri address, CancellationToken timeout)
    {
        using var message = new HttpRequestMessage(new HttpMethod(request.Method), address);
        if (request.Body is not null) message.Content = new ByteArrayContent(request.Body);
        // Headers that describe the body, such as Content-Type, are refused by the message and go
        // to its content; without a body they are dropped.
        foreach (var (name, value) in request.Headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        return await Client.SendAsync(message, timeout).ConfigureAwait(false);
    }

    /// <summary>Only GET requests follow a redirection. For all others, the redirection is the answer.</summary>
    private static Uri? Redirection(WebRequest request, Uri address, HttpResponseMessage answer) =>
        request is { Method: "GET", Body: null } && (int)answer.StatusCode is 301 or 302 or 303 or 307 or 308 && answer.Headers.Location is { } place
        && new Uri(address, place) is var next && WebAddress.IsSafe(next.AbsoluteUri) ? next : null;

    private static bool IsSameServer(Uri one, Uri other) => Uri.Compare(one, other, UriComponents.SchemeAndServer, UriFormat.Unescaped, StringComparison.OrdinalIgnoreCase) == 0;
}
