/*
 * Checks how the server treats people without an account, and senders who break off or send
 * nonsense: which status they get and what ends up in its log. Each test starts its own LiveServer
 * and talks to it through Ask, an HttpClient or a raw TcpClient, the last where a request has to
 * stay incomplete. A Log must be attached before the requests under test, because it sees only
 * what is logged afterwards. Tests that expect an empty log wait a moment first, since the server
 * notices a lost connection in its own time.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;
using Quenta.Server.Data;
using Quenta.Tests;

namespace Quenta.Server.Tests;

/// <summary>What somebody without an account can do.</summary>
public class StrangerTests
{
    /// <summary>
    /// The body is about 100,000 characters long. The two account forms refuse it for its size,
    /// while setScores answers 401 because nobody is logged in.
    /// </summary>
    [Theory]
    [InlineData("/accounts.createAccount", 413)]
    [InlineData("/accounts.resetPassword", 413)]
    [InlineData("/annotationScores.setScores", 401)]
    // Programs keep events until they are accepted.
    [InlineData("/events", 200)]
    public async Task Long_requests_of_strangers_are_not_read(string path, int status)
    {
        await using var server = new LiveServer();
        Assert.Equal(status, (await server.Ask(path, body: $$"""{"email":"{{new string('a', 100_000)}}"}""")).Status);
    }

    [Theory]
    [InlineData("/accounts.createAccount", "application/json")]
    [InlineData("/verify", "application/x-www-form-urlencoded")]
    public async Task Requests_that_end_in_the_middle_are_not_logged(string path, string type)
    {
        await using var server = new LiveServer();
        using var log = new Log(server);
        using (var stranger = new TcpClient())
        {
            await stranger.ConnectAsync("127.0.0.1", new Uri(server.Url).Port);
            // The header promises 100 bytes, but the doubled brace is an escape for a single one,
            // so the server is left waiting for 99 more when the connection closes.
            await stranger.GetStream().WriteAsync(Encoding.ASCII.GetBytes($"POST {path}?api_key={LiveServer.ApiKey} HTTP/1.1\r\nHost: quenta\r\nContent-Type: {type}\r\nContent-Length: 100\r\n\r\n{{"));
            await Task.Delay(200);
        }
        // An entry about the broken connection would come only after the client is gone, so
        // checking at once could pass too early.
        await Task.Delay(500);
        Assert.Empty(log.Entries);
    }

    [Theory]
    [InlineData("unknown")]
    [InlineData("utf-7")]
    [InlineData("")]
    public async Task Unknown_encodings_are_refused_and_not_logged(string encoding)
    {
        await using var server = new LiveServer();
        using var log = new Log(server);
        using var client = new HttpClient();
        using var text = new ByteArrayContent("{}"u8.ToArray());
        // Adding the header without validation sends even an empty charset as it stands.
        text.Headers.TryAddWithoutValidation("Content-Type", $"application/json; charset={encoding}");
        using var answer = await client.PostAsync($"{server.Url}/accounts.createAccount?api_key={LiveServer.ApiKey}", text);
        Assert.Equal(HttpStatusCode.UnsupportedMediaType, answer.StatusCode);
        Assert.Empty(log.Entries);
    }

    [Fact]
    public async Task Large_requests_that_are_cut_off_leave_nothing_behind()
    {
        await using var server = new LiveServer();
        using var log = new Log(server);
        var (_, mallory) = await server.SignUp("mallory");
        for (var i = 0; i < 10; i++)
        {
            // Lingering for zero seconds makes closing the socket reset the connection instead of
            // ending it in order.
            using var sender = new TcpClient { LingerState = new LingerOption(true, 0) };
            await sender.ConnectAsync("127.0.0.1", new Uri(server.Url).Port);
            // Only half of the promised 200,000 bytes are sent. On Linux the test then waits until
            // this process, which also runs the server, holds a deleted file in /var/tmp open, so
            // the cut comes while the body is being stored.
            await sender.GetStream().WriteAsync(Encoding.ASCII.GetBytes(
                $"POST /annotationScores.setScores?api_key={LiveServer.ApiKey} HTTP/1.1\r\nHost: quenta\r\nAuthorization: {mallory}\r\nContent-Type: application/json\r\nContent-Length: 200000\r\n\r\n{new string(' ', 100_000)}"));
            // Already deleted, so even if the server is killed now.
            if (OperatingSystem.IsLinux())
                Assert.True(SpinWait.SpinUntil(() => Directory.GetFiles("/proc/self/fd").Any(file => new FileInfo(file).LinkTarget is { } target && target.StartsWith("/var/tmp/") && target.EndsWith("(deleted)")), TimeSpan.FromMinutes(1)));
        }
        await Task.Delay(200);
        Assert.Empty(log.Entries);
    }

    [Fact]
    public async Task A_fault_that_a_stranger_repeats_neither_fills_the_log_nor_hides_others()
    {
        await using var server = new LiveServer();
        using var log = new Log(server);
        await server.Services.GetRequiredService<Database>().Do(async work => await work.Run($"DROP TABLE invites") + await work.Run($"DROP TABLE letters"));
        for (var i = 0; i < 30; i++) Assert.Equal(500, (await server.Ask("/create-account?invite=1")).Status);
        Assert.Equal(500, (await server.Ask("/verify?code=1")).Status);
        // Of the 30 equal faults ten are logged, and the different one adds the eleventh entry.
        Assert.Equal(11, log.Entries.Count);
        Assert.Contains("no such table: invites", log.Entries.First());
        Assert.Contains("no such table: letters", log.Entries.Last());
    }

    /// <summary>
    /// Provider and logger in one: each category gets this same object, so all entries land in one
    /// queue in the order they arrive.
    /// </summary>
    private sealed class Log : ILoggerProvider, ILogger
    {
        public Log(LiveServer server) => server.Services.GetRequiredService<ILoggerFactory>().AddProvider(this);

        /// <summary>
        /// Server threads add entries while the test reads, hence a concurrent queue.
        /// </summary>
        public ConcurrentQueue<string> Entries { get; } = [];

        public ILogger CreateLogger(string categoryName) => this;

        public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

        public bool IsEnabled(LogLevel logLevel) => true;

        /// <summary>
        /// The exception is appended because its text, such as the missing table, need not be part
        /// of the message.
        /// </summary>
        void ILogger.Log<TState>(LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter) =>
            Entries.Enqueue($"{formatter(state, exception)} {exception}");

        public void Dispose()
        {
        }
    }
}
