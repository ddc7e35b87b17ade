using System.Collections.Concurrent;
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

    [Fact]
    public async Task Strangers_cannot_fill_the_log_and_faults_are_in_it()
    {
        await using var server = new LiveServer();
        using var log = new Log();
        server.Services.GetRequiredService<ILoggerFactory>().AddProvider(log);
        foreach (var (path, type) in ((string, string)[])[("/accounts.createAccount", "application/json"), ("/verify", "application/x-www-form-urlencoded")])
        {
            using var stranger = new TcpClient();
            await stranger.ConnectAsync("127.0.0.1", new Uri(server.Url).Port);
            await stranger.GetStream().WriteAsync(Encoding.ASCII.GetBytes($"POST {path}?api_key={LiveServer.ApiKey} HTTP/1.1\r\nHost: quenta\r\nContent-Type: {type}\r\nContent-Length: 100\r\n\r\n{{"));
            await Task.Delay(200);
        }
        await Task.Delay(500);
        Assert.Empty(log.Entries);

        await server.Services.GetRequiredService<Database>().Do(work => work.Run($"DROP TABLE invites"));
        Assert.Equal(500, (await server.Ask("/create-account?invite=1")).Status);
        Assert.Contains("no such table: invites", Assert.Single(log.Entries));
    }

    private sealed class Log : ILoggerProvider, ILogger
    {
        public ConcurrentQueue<string> Entries { get; } = [];

        public ILogger CreateLogger(string categoryName) => this;

        public IDisposable? BeginScope<TState>(TState state) where TState : notnull => null;

        public bool IsEnabled(LogLevel logLevel) => true;

        void ILogger.Log<TState>(LogLevel logLevel, EventId eventId, TState state, Exception? exception, Func<TState, Exception?, string> formatter) =>
            Entries.Enqueue($"{formatter(state, exception)} {exception}");

        public void Dispose()
        {
        }
    }
}
