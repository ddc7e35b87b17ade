namespace Quenta.Platform;

/// <summary>The real web. Nothing of a request is logged: it may hold secrets.</summary>
public sealed class HttpWeb : IWeb
{
    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = System.Net.DecompressionMethods.All,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        UseCookies = false,
    })
    {
        Timeout = System.Threading.Timeout.InfiniteTimeSpan,
    };

    public async Task<WebResponse> Send(WebRequest request)
    {
        if (!WebAddress.IsSafe(request.Address)) return WebResponse.None;
        try
        {
            using var message = new HttpRequestMessage(new HttpMethod(request.Method), request.Address);
            if (request.Body is not null) message.Content = new ByteArrayContent(request.Body);
            foreach (var (name, value) in request.Headers)
                if (!message.Headers.TryAddWithoutValidation(name, value))
                    message.Content?.Headers.TryAddWithoutValidation(name, value);
            using var timeout = new CancellationTokenSource(request.Timeout);
            using var answer = await Client.SendAsync(message, timeout.Token).ConfigureAwait(false);
            return new WebResponse((int)answer.StatusCode, await answer.Content.ReadAsByteArrayAsync(timeout.Token).ConfigureAwait(false));
        }
        catch (Exception)
        {
            return WebResponse.None;
        }
    }
}
