/*
 * Measures how many synchronizations real server processes can handle on a shared database. Fill
 * creates the school once; then one and afterwards two servers are started, warmed up, and loaded
 * without and with friends. Load keeps 64 players busy at the same time, each sending the requests
 * of a whole synchronization one after the other. Response times are measured here, processor time
 * is read from the server processes.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Quenta.Server.Accounts;
using Quenta.Server.Data;

namespace Quenta.Benchmarks.Figures;

/// <summary>A school of 20,000 students returns from a break. With QUENTA_TEST_POSTGRES it uses PostgreSQL.</summary>
public static class Server
{
    private static readonly int Pupils = Measure.Times(20_000, briefly: 200);

    /// <summary>In the first half of the school, all students of a class follow each other.</summary>
    private static readonly int InClasses = Pupils / 2;
    /// <summary>
    /// A pupil follows the rest of the class, so 21 makes 20 friends.
    /// </summary>
    private const int Class = 21;
    /// <summary>
    /// Each of these loops starts its next synchronization only when the last one is answered, so
    /// this is also the highest number in progress.
    /// </summary>
    private const int AtOnce = 64;
    private static readonly TimeSpan Duration = TimeSpan.FromSeconds(Measure.Times(10));
    /// <summary>
    /// Two dollar signs make double braces the placeholders, so single ones remain JSON. The day is
    /// fixed when the class is first used.
    /// </summary>
    private static readonly string Today = $$"""{"Year":{{DateTime.Now.Year}},"Month":{{DateTime.Now.Month}},"Day":{{DateTime.Now.Day}},"DayOfWeek":{{(int)DateTime.Now.DayOfWeek}}}""";

    /// <summary>How many complete synchronizations one server and two servers can handle after a song, and how long each one takes.</summary>
    public static void Synchronize()
    {
        var folder = Directory.CreateTempSubdirectory("quenta-school-").FullName;
        try
        {
            var place = Fill(folder).GetAwaiter().GetResult();
            foreach (var count in (int[])[1, 2])
            {
                // All of them get the same place, so two servers compete for one database.
                var servers = Enumerable.Range(0, count).Select(_ => new RunningServer(place)).ToArray();
                // The first requests are slow, because code is being compiled.
                Load(servers, friends: true, TimeSpan.FromSeconds(Measure.Times(3))).GetAwaiter().GetResult();
                foreach (var friends in (bool[])[false, true])
                {
                    // Read before the load, so that the difference leaves out starting and warming
                    // up.
                    var before = Processor();
                    var times = Load(servers, friends, Duration).GetAwaiter().GetResult();
                    // The times are sorted, so the value at 99 hundredths is the limit that 99 of
                    // 100 stay within: of 1,000 times it is number 990, counted from 0.
                    Measure.Tell($"{count} server{(count > 1 ? "s" : "")}, {(friends ? Class - 1 : 0)} friends: half of the players", times,
                        $"99 of 100: {times[times.Length * 99 / 100]:0} ms; {times.Length / Duration.TotalSeconds:0} a second, {(Processor() - before) / times.Length:0.0} ms of processor time each");
                }
                foreach (var server in servers) server.Dispose();

                // Doesn't depend on what else the machine does, but leaves out PostgreSQL.
                double Processor() => servers.Sum(server => server.Processor.TotalMilliseconds);
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Returns the milliseconds of each synchronization in ascending order, which the caller needs
    /// for its percentile. A synchronization that began before the end is completed and counted.
    /// </summary>
    private static async Task<double[]> Load(RunningServer[] servers, bool friends, TimeSpan duration)
    {
        // All players share this client. Without cookies, nothing a server sets for one pupil is
        // sent along for another.
        using var client = new HttpClient(new SocketsHttpHandler { UseCookies = false });
        var times = new List<double>();
        var end = Stopwatch.GetTimestamp() + (long)(duration.TotalSeconds * Stopwatch.Frequency);
        await Task.WhenAll(Enumerable.Range(0, AtOnce).Select(player => Task.Run(async () =>
        {
            // Each loop has its own generator, as Random isn't made for several threads; the seed
            // is the player's number.
            var random = new Random(player);
            while (Stopwatch.GetTimestamp() < end)
            {
                var start = Stopwatch.GetTimestamp();
                // With two servers, even players use the first and odd ones the second. Pupils
                // with friends come from the first half, the others from the second.
                await Synchronize(client, servers[player % servers.Length].Url, friends ? random.Next(InClasses) : random.Next(InClasses, Pupils), friends, random);
                // The loops run on several threads, and List can't take additions from them at the
                // same time.
                lock (times) times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        })));
        times.Sort();
        return [.. times];
    }

    /// <summary>The program's requests after a song, for a player who has used another machine in between.</summary>
    private static async Task Synchronize(HttpClient client, string url, int pupil, bool friends, Random random)
    {
        // Each request waits for the one before it. There are eight without friends and ten with
        // them.
        await Ask("accounts.getStatus");
        await Ask("accounts.getAccount");
        await Ask("dailyStats.getDailyStats");
        await Ask("dailyStats.setDailyStats", $$"""{"dailyStats":[{"dt":{{Today}},"isVg":false,"xp":{{random.Next(500)}},"tm":{{random.Next(3000)}}}]}""");
        await Ask("annotationScores.getScores");
        await Ask("annotationScores.setScores", $$"""{"annotationScores":[{"annotationId":"song.{{random.Next(20)}}.annotation.0","isVg":false,"practice":{{random.Next(100)}}}]}""");
        await Ask("dailyProgress.getDailyProgress");
        await Ask("dailyProgress.setDailyProgress",
            $$"""{"dailyProgress":[{"dt":{{Today}},"values":[{"contentId":"XP_XP","type":160,"toScore":{{random.Next(500)}}},{"contentId":"song.{{random.Next(20)}}","type":30,"toPercentage":{{random.Next(100)}}}]}]}""");
        if (!friends) return;
        await Ask("relationships.getRelationships");
        await Ask("notifications.getNotifications");

        async Task Ask(string path, string? body = null)
        {
            using var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, $"{url}/{path}");
            request.Headers.TryAddWithoutValidation("Authorization", $"TOKEN {TokenOf(pupil)}");
            if (body is not null) request.Content = new StringContent(body, Encoding.UTF8, "application/json");
            using var answer = await client.SendAsync(request);
            // A refused request might be answered faster than a real one, so any other status ends
            // the benchmark.
            if (answer.StatusCode != HttpStatusCode.OK) throw new InvalidOperationException($"{path}: {answer.StatusCode}");
        }
    }

    private const string Score = """{"annotationId":"song.#.annotation.0","practice":40}""";
    private const string Step = """{"contentId":"song.#","toPercentage":40,"type":30,"typeString":""}""";

    /// <summary>
    /// Used for the hashes in the database as well as for the requests; both have to give the same
    /// text.
    /// </summary>
    private static string TokenOf(int pupil) => $"token of pupil {pupil}";

    /// <summary>Twenty scores per student, and a week with five songs a day.</summary>
    private static async Task<string> Fill(string folder)
    {
        var place = Path.Combine(folder, "quenta.db");
        // With PostgreSQL, a schema called school is dropped with all it contains and created
        // again, so each run starts empty. This takes a connection without the search path.
        if (Environment.GetEnvironmentVariable("QUENTA_TEST_POSTGRES") is { } postgres)
        {
            place = $"{postgres};Search Path=school";
            using var outside = new Database(postgres);
            await outside.Do(work => work.Run($"DROP SCHEMA IF EXISTS school CASCADE; CREATE SCHEMA school"));
        }
        using var database = new Database(place);
        await database.Prepare(Schema.Steps);
        await database.Do(async work =>
        {
            // A helper with the numbers from 0 to Pupils - 1. Joining it with itself creates the
            // rows inside the database, without a statement for each. Even a brief run has 200
            // numbers, enough for the 21 members of a class.
            await work.Run($"CREATE TABLE numbers (i BIGINT PRIMARY KEY)");
            await work.Run($"INSERT INTO numbers WITH RECURSIVE n (i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < {Pupils - 1}) SELECT i FROM n");
            await work.Run(
                $"""
                INSERT INTO accounts (id, email, verified, name, name_key, password, level, created, changes)
                SELECT 'pupil' || i, 'pupil' || i || '@example.org', 1, 'Pupil ' || i, 'pupil ' || i, '', '', 0, 1 FROM numbers
                """);
            // The only rows sent one by one, because their hashes are computed here and not in
            // SQL.
            for (var pupil = 0; pupil < Pupils; pupil++)
                await work.Run($"INSERT INTO tokens (hash, account, usable, synced, knows, wrote) VALUES ({Secrets.Hash(TokenOf(pupil))}, {$"pupil{pupil}"}, 1, 1, 1, 1)");
            // Integer division finds the first pupil of a class: 50 / 21 * 21 = 42, so pupil 50
            // follows 42 to 62. The last condition leaves out 50 itself, since 50 % 21 is 8 and 42
            // + 8 is 50.
            await work.Run(
                $"""
                INSERT INTO relations (account, other, state, since)
                SELECT 'pupil' || pupils.i, 'pupil' || (pupils.i / {Class} * {Class} + others.i), 'following', 1 FROM numbers AS pupils, numbers AS others
                WHERE pupils.i < {InClasses} AND others.i < {Class} AND others.i <> pupils.i % {Class}
                """);
            // Songs 0 to 19 for each pupil, 400,000 rows in a full run. The number of the song
            // replaces the # in the JSON.
            await work.Run(
                $"""
                INSERT INTO progress (account, kind, day, item, body, changed)
                SELECT 'pupil' || pupils.i, 'score', 0, 'False song.' || songs.i || '.annotation.0', REPLACE({Score}, '#', CAST(songs.i AS TEXT)), 1
                FROM numbers AS pupils, numbers AS songs WHERE songs.i < 20
                """);
            // Seven days with five songs make 35 rows per pupil, 700,000 in a full run. The 30 in
            // the item is the type in Step.
            await work.Run(
                $"""
                INSERT INTO progress (account, kind, day, item, body, changed)
                SELECT 'pupil' || pupils.i, 'step', 20260501 + days.i, '30 False song.' || songs.i, REPLACE({Step}, '#', CAST(songs.i AS TEXT)), 1
                FROM numbers AS pupils, numbers AS days, numbers AS songs WHERE days.i < 7 AND songs.i < 5
                """);
            return true;
        });
        // Gives the query planner statistics about the new rows, which it would otherwise have to
        // plan without.
        await database.Do(work => work.Run($"ANALYZE"));
        return place;
    }

    private sealed class RunningServer : IDisposable
    {
        private readonly Process _process;

        public RunningServer(string place)
        {
            // Port 0 lets the system choose a free one, which is known once the listener has
            // started. The block releases it before the server needs it.
            using (var free = new TcpListener(IPAddress.Loopback, 0))
            {
                free.Start();
                Url = $"http://{free.LocalEndpoint}";
            }
            _process = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Quenta.Server.dll"), "--urls", Url, "--DATABASE", place])
            {
                RedirectStandardOutput = true,
            })!;
            // Returns when the server reports that it has started, so that no request comes too
            // early. The end of the output, which reads as null, also ends the loop.
            while (_process.StandardOutput.ReadLine()?.Contains("Application started") == false) { }
        }

        public string Url { get; }

        public TimeSpan Processor
        {
            get
            {
                // Process keeps the values it has read; without this, later readings would repeat
                // the first.
                _process.Refresh();
                return _process.TotalProcessorTime;
            }
        }

        public void Dispose()
        {
            _process.Kill();
            // Kill doesn't wait. Once the process has ended, it no longer holds the database file
            // in the folder that is deleted afterwards.
            _process.WaitForExit();
            _process.Dispose();
        }
    }
}
