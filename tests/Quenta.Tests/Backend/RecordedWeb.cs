/*
 * Lets a test script the server: Answer registers replies by the start of a path, Send logs each
 * request and looks up its reply, and Sent shows the log.
 */
using System.Text;
using Quenta.Platform;

namespace Quenta.Tests.Backend;

/// <summary>Records each request as "METHOD path [authorization] body", and returns the given answer; status 0 means no answer.</summary>
public sealed class RecordedWeb : IWeb
{
    public const string Address = "https://quenta.example";

    private readonly List<(string Path, int Status, string Body)> _answers = [];
    private readonly List<string> _sent = [];

    public IReadOnlyList<string> Sent
    {
        get
        {
            // A copy, so a caller can go through it while further requests are added.
            lock (_sent) return [.. _sent];
        }
    }

    public RecordedWeb Answer(string path, int status, string body = "{}")
    {
        // In front, so that Find meets the newest answer first and a test can replace an earlier
        // one for the same path.
        _answers.Insert(0, (path, status, body));
        return this;
    }

    public Task<WebResponse> Send(WebRequest request)
    {
        var path = request.Address[Address.Length..];
        lock (_sent)
            _sent.Add($"{request.Method} {path} [{request.Headers.GetValueOrDefault("Authorization")}] {(request.Body is { } body ? Encoding.UTF8.GetString(body) : "")}".TrimEnd());
        // Without a match Find gives the default tuple, whose status 0 means no answer.
        var answer = _answers.Find(answer => path.StartsWith("/" + answer.Path, StringComparison.Ordinal));
        return Task.FromResult(answer.Status == 0 ? WebResponse.None : new WebResponse(answer.Status, Encoding.UTF8.GetBytes(answer.Body)));
    }
}
