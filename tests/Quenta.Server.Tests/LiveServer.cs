using System.Data.Common;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Builder;
using Microsoft.Data.Sqlite;
using Npgsql;
using Quenta.Server;

namespace Quenta.Tests;

/// <summary>The real server on this machine, with a temporary database.</summary>
public sealed class LiveServer : IAsyncDisposable
{
    public const string ApiKey = "123456789012345678901234567890";
    private const string File = "a file";

    // In memory, because a real disk takes time for each change.
    private const string Memory = "/dev/shm";
    private const string PostgreSQL = "PostgreSQL";

    private readonly StringWriter _letters = new();
    private readonly HttpClient _client = new();
    private readonly WebApplication _app;
    private readonly string? _folder;

    /// <param name="database">One of <see cref="Databases"/>.</param>
    /// <param name="tables">SQL statements that create the initial content.</param>
    /// <param name="settings">More settings, as on the command line.</param>
    public LiveServer(string database = File, string tables = "", params string[] settings)
    {
        string place;
        if (database == PostgreSQL)
        {
            var schema = $"test{Guid.NewGuid():N}";
            place = $"{Postgres};Search Path={schema}";
            using var connection = new NpgsqlConnection(place);
            Run(connection, $"CREATE SCHEMA {schema}; {tables}");
        }
        else
        {
            _folder = Path.Combine(Directory.Exists(Memory) ? Memory : Path.GetTempPath(), $"quenta-server-{Guid.NewGuid():N}");
            Directory.CreateDirectory(_folder);
            place = Path.Combine(_folder, "quenta.db");
            using var connection = new SqliteConnection($"Data Source={place}");
            Run(connection, tables);
        }
        _app = AccountServer.Build(["--urls", "http://127.0.0.1:0", "--DATABASE", place, "--API_KEY", "the next one, " + ApiKey, .. settings], TextWriter.Synchronized(_letters));
        _app.StartAsync().GetAwaiter().GetResult();
        Url = _app.Urls.First();
    }

    /// <summary>Always the file, and PostgreSQL if the environment says how to connect to it.</summary>
    public static TheoryData<string> Databases => Postgres is null ? [File] : [File, PostgreSQL];

    public string Url { get; }

    public IServiceProvider Services => _app.Services;

    private static string? Postgres => Environment.GetEnvironmentVariable("QUENTA_TEST_POSTGRES");

    /// <summary>The link in the email that was sent last.</summary>
    public string LatestLink => Regex.Matches(_letters.ToString(), @"http\S+").Last().Value;

    /// <summary>Sends a request like the program does. "TOKEN x" or "BASIC x" goes before the path, and a body makes it a POST.</summary>
    public async Task<(int Status, JsonNode? Body)> Ask(string path, string? authorization = null, string? body = null)
    {
        var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, $"{Url}{path}{(path.Contains('?') ? "&" : "?")}api_key={ApiKey}&source=app");
        if (authorization is not null) request.Headers.TryAddWithoutValidation("Authorization", authorization);
        if (body is not null) request.Content = new StringContent(body, new MediaTypeHeaderValue("application/json"));
        using var answer = await _client.SendAsync(request);
        var text = await answer.Content.ReadAsStringAsync();
        return ((int)answer.StatusCode, text.StartsWith('{') ? JsonNode.Parse(text) : null);
    }

    public Task<(int Status, JsonNode? Body)> LogIn(string email, string password) =>
        Ask("/accounts.login", "BASIC " + Convert.ToBase64String(Encoding.UTF8.GetBytes($"{email}:{password}")));

    /// <summary>Creates an account with a verified address, and returns its "TOKEN x".</summary>
    public async Task<(string Id, string Token)> SignUp(string name, string password = "long enough")
    {
        var (_, account) = await Ask("/accounts.createAccount", body: $$"""{"email":"{{name}}@example.org","userName":"{{name}}","password":"{{password}}"}""");
        await Follow(LatestLink);
        return ((string)account!["accountId"]!, $"TOKEN {account["accessToken"]}");
    }

    /// <summary>Opens the link of an email, and submits the form on its page.</summary>
    public async Task<int> Follow(string link, string? newPassword = null)
    {
        var page = await _client.GetStringAsync(link);
        var form = new Dictionary<string, string> { ["code"] = Regex.Match(page, "name=code value=\"([^\"]+)").Groups[1].Value };
        if (newPassword is not null) form["password"] = newPassword;
        using var answer = await _client.PostAsync(link, new FormUrlEncodedContent(form));
        return (int)answer.StatusCode;
    }

    public async ValueTask DisposeAsync()
    {
        // Requests may still be running, and the database is deleted below.
        await _app.StopAsync();
        await _app.DisposeAsync();
        _client.Dispose();
        if (_folder is null) return;
        SqliteConnection.ClearAllPools();
        Directory.Delete(_folder, recursive: true);
    }

    private static void Run(DbConnection connection, string statements)
    {
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        if (statements.Length > 0) command.ExecuteNonQuery();
    }
}
