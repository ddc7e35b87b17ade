/*
 * Checks how the server stores and merges what players send about their practice, and how it
 * limits those who send too much. Most tests sign a player up on a LiveServer, post records to one
 * of the set methods, and read them back through the matching get method. Programs of the same
 * player are told apart by their tokens, which is why some tests log in several times. Tests about
 * limits hold requests open, over raw connections or behind a blocked transaction, to see who is
 * still served meanwhile.
 */
using System.Net.Sockets;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.Extensions.DependencyInjection;
using Quenta.Server.Accounts;
using Quenta.Server.Data;
using Quenta.Tests;

namespace Quenta.Server.Tests;

public class ProgressTests
{
    /// <summary>
    /// A constant, because the attributes of the last tests use it too.
    /// </summary>
    private const string Monday = """{"Year":2024,"Month":3,"Day":4,"DayOfWeek":1}""";

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Of_two_versions_the_higher_values_win(string database)
    {
        await using var server = new LiveServer(database);
        var (_, ann) = await server.SignUp("ann");
        // The two records differ only in isVg, and so they are stored side by side instead of
        // being merged.
        await Send("dailyStats.setDailyStats", "dailyStats", $$"""{"dt":{{Monday}},"isVg":false,"xp":40,"tm":300.5},{"dt":{{Monday}},"isVg":true,"xp":1,"tm":2}""");
        // Here xp is higher and tm lower than before. The other two records cannot be stored:
        // there is no month 13, and 1e39 is more than a float can hold. They are left out without
        // failing the request.
        await Send("dailyStats.setDailyStats", "dailyStats", $$"""{"dt":{{Monday}},"isVg":false,"xp":50,"tm":200},{"dt":{"Year":2024,"Month":13,"Day":1},"xp":9,"tm":9},{"dt":{"Year":2024,"Month":3,"Day":5},"xp":9,"tm":1e39}""");
        var days = await Read("dailyStats.getDailyStats", "dailyStats");
        // The first record has its xp from the second request and its tm from the first, so each
        // field is decided by itself.
        Assert.Equal([(false, 50, 300.5f), (true, 1, 2)], days.Select(day => ((bool)day!["isVg"]!, (int)day["xp"]!, (float)day["tm"]!)));

        await Send("annotationScores.setScores", "annotationScores", """{"annotationId":"song.12.annotation.0","isVg":false,"practice":90,"tBpm":120,"imp":5}""");
        await Send("annotationScores.setScores", "annotationScores", """{"annotationId":"song.12.annotation.0","isVg":false,"practice":60,"tBpm":100,"imp":2}""");
        var score = Assert.Single(await Read("annotationScores.getScores", "annotationScores"))!;
        // The rule differs for tBpm, which ends at 100 although 120 was sent first. The other two
        // fields keep their higher values.
        Assert.Equal((90, 100, 5), ((int)score["practice"]!, (int)score["tBpm"]!, (int)score["imp"]!));

        await Send("dailyProgress.setDailyProgress", "dailyProgress",
            $$"""{"dt":{{Monday}},"latestTimeStamp":"","values":[{"contentId":"song.1","type":30,"fromPercentage":20,"toPercentage":60,"updated":true}]}""");
        await Send("dailyProgress.setDailyProgress", "dailyProgress",
            $$"""{"dt":{{Monday}},"latestTimeStamp":"","values":[{"contentId":"XP_XP","type":160,"toScore":40,"updated":true},{"contentId":"song.1","type":30,"fromPercentage":40,"toPercentage":80,"updated":true}]}""");
        var steps = Assert.Single(await Read("dailyProgress.getDailyProgress", "dailyProgress"))!;
        // The ranges 20 to 60 and 40 to 80 become 20 to 80. The XP comes first although the other
        // step was stored earlier, and the mark "updated" is not given back.
        Assert.Equal([(160, 0, 0, false), (30, 20, 80, false)],
            steps["values"]!.AsArray().Select(step => ((int)step!["type"]!, (int?)step["fromPercentage"] ?? 0, (int?)step["toPercentage"] ?? 0, (bool?)step["updated"] ?? false)));
        // The answer has the same time under both spellings.
        Assert.Equal((string?)steps["latestTimeStamp"], (string?)steps["latestTimestamp"]);

        async Task Send(string path, string list, string records) =>
            Assert.Equal(200, (await server.Ask("/" + path, ann, $$"""{"{{list}}":[{{records}}]}""")).Status);

        async Task<JsonArray> Read(string path, string list) => (await server.Ask("/" + path, ann)).Body![list]!.AsArray();
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task A_program_reads_again_only_after_another_one_has_written(string database)
    {
        await using var server = new LiveServer(database);
        var (_, first) = await server.SignUp("ann");
        // A new login has no earlier activity to compare with.
        Assert.Equal("", (await Sync(first)).Before);
        var known = (await Sync(first)).Now;
        await Play(first, 10);
        (var before, known) = (await Sync(first) is var again ? again.Before : "", (await Sync(first)).Now);
        Assert.NotEqual("", before);
        // A program remembers Now and compares it with Before the next time. If both are equal, it
        // has nothing to read again.
        Assert.Equal(known, (await Sync(first)).Before);

        var second = $"TOKEN {(await server.LogIn("ann@example.org", "long enough")).Body!["accessToken"]}";
        var secondKnows = await Sync(second);
        Assert.NotEqual("", secondKnows.Before);
        // The first program writes while the second one is reading.
        await Play(first, 20);
        // The left side is read before the assignment on the right takes place, so this compares
        // the old Now with the new Before.
        Assert.NotEqual(secondKnows.Now, (secondKnows = await Sync(second)).Before);
        await Play(second, 20);
        // Read after the second program wrote, so the first one is up to date from here on.
        known = (await Sync(first)).Now;
        Assert.Equal(known, (await Sync(first)).Before);
        await Play(second, 30);
        // This time the first program has not synced since the other one wrote, and so it must
        // notice.
        Assert.NotEqual(known, (await Sync(first)).Before);

        async Task<(string Before, string Now)> Sync(string token)
        {
            // Asking has an effect too: the Now of one answer is the Before of the next if nothing
            // happens in between.
            var account = (await server.Ask("/accounts.getAccount", token)).Body!;
            return ((string)account["prevActivity"]!, (string)account["account"]!["activityTime"]!);
        }

        Task Play(string token, int xp) => server.Ask("/dailyStats.setDailyStats", token, $$"""{"dailyStats":[{"dt":{{Monday}},"isVg":false,"xp":{{xp}},"tm":1}]}""");
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Programs_that_write_at_the_same_time_lose_nothing(string database)
    {
        await using var server = new LiveServer(database);
        var (_, ann) = await server.SignUp("ann");
        // The two values run against each other: the request with xp 30 has tm 1, and the one with
        // xp 1 has tm 30.
        await Task.WhenAll(Enumerable.Range(1, 30).Select(async xp => Assert.Equal(200,
            (await server.Ask("/dailyStats.setDailyStats", ann, $$"""{"dailyStats":[{"dt":{{Monday}},"isVg":false,"xp":{{xp}},"tm":{{31 - xp}}}]}""")).Status)));
        var day = (await server.Ask("/dailyStats.getDailyStats", ann)).Body!["dailyStats"]![0]!;
        // No single request contained both numbers, so they can only come from merging each field
        // without losing a request.
        Assert.Equal((30, 30f), ((int)day["xp"]!, (float)day["tm"]!));
    }

    /// <summary>Neither program knows of the other, so each one's own total for the day is too low.</summary>
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Results_of_several_machines_add_up_however_often_they_are_sent(string database)
    {
        await using var server = new LiveServer(database);
        var (_, ann) = await server.SignUp("ann");
        // Four logins of the same account, one for each machine.
        string[] machines = [ann, .. await Task.WhenAll(Enumerable.Range(0, 3).Select(async _ => $"TOKEN {(await server.LogIn("ann@example.org", "long enough")).Body!["accessToken"]}"))];
        // Each machine sends its part twice, since the list is joined with itself and the
        // remainder by 4 gives both copies the same name. In the second round its xp grows from 10
        // to 20.
        foreach (var xp in (int[])[10, 20])
            await Task.WhenAll(machines.Concat(machines).Select((token, i) => Send(token, xp, $$"""[{"machine":"{{i % 4}}","xp":{{xp}},"tm":1.5}]""")));
        // Four parts of 20 and four of 1.5. If repeated parts were added, the result would be
        // twice as much or more.
        Assert.Equal((80, 6), await Read());
        // The first versions of the program send only the total.
        await Send(ann, 85, "[]");
        // The total of 85 is more than the 80 of the parts, so it wins. The tm of 1.5 is less than
        // 6 and changes nothing.
        Assert.Equal((85, 6), await Read());
        // No player has a thousand machines, and such a record could weigh megabytes.
        await Send(ann, 99, $"[{string.Join(',', Enumerable.Range(0, 1000).Select(i => $$"""{"machine":"{{i}}","xp":1,"tm":1}"""))}]");
        // The request is accepted, but its record is left out with its total of 99.
        Assert.Equal((85, 6), await Read());

        async Task Send(string token, int xp, string parts) => Assert.Equal(200,
            (await server.Ask("/dailyStats.setDailyStats", token, $$"""{"dailyStats":[{"dt":{{Monday}},"xp":{{xp}},"tm":1.5,"parts":{{parts}}}]}""")).Status);

        async Task<(int, float)> Read() =>
            (await server.Ask("/dailyStats.getDailyStats", ann)).Body!["dailyStats"]![0] is { } day ? ((int)day["xp"]!, (float)day["tm"]!) : default;
    }

    /// <summary>They send only the day's total, as far as they know it.</summary>
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Two_programs_of_an_earlier_version_can_send_at_the_same_time(string database)
    {
        await using var server = new LiveServer(database);
        var (_, first) = await server.SignUp("ann");
        var second = $"TOKEN {(await server.LogIn("ann@example.org", "long enough")).Body!["accessToken"]}";
        await Send(first, 10);
        await Send(second, 20);
        // Neither program had read the other's result, so the server adds both totals, 10 and 20.
        Assert.Equal((30, 30), (await Read(first), await Read(second)));
        await Send(first, 35);
        await Send(second, 70);
        // If the answer gets lost, a program sends the same again.
        await Send(second, 70);
        // Each program is credited with what it gained since its last known total of 30: 5 and 40,
        // which makes 75. The repeated 70 is no gain and adds nothing.
        Assert.Equal((75, 75), (await Read(first), await Read(second)));
        // Logins from before the server remembered this.
        await server.Services.GetRequiredService<Database>().Do(work => work.Run($"UPDATE tokens SET days = ''"));
        await Send(first, 80);
        // With nothing to compare 80 with, the higher total counts. Taking all of it as a gain
        // would give 155.
        Assert.Equal(80, await Read(first));

        async Task Send(string token, int xp) =>
            Assert.Equal(200, (await server.Ask("/dailyStats.setDailyStats", token, $$"""{"dailyStats":[{"dt":{{Monday}},"xp":{{xp}},"tm":{{xp}}}]}""")).Status);

        async Task<int> Read(string token) => (int)(await server.Ask("/dailyStats.getDailyStats", token)).Body!["dailyStats"]![0]!["xp"]!;
    }

    [Fact]
    public async Task Nobody_can_fill_the_disk_or_block_other_players()
    {
        await using var server = new LiveServer();
        var (_, ann) = await server.SignUp("ann");
        var (id, mallory) = await server.SignUp("mallory");
        // Not awaited, so that the loop below runs while the server is still storing.
        var flood = server.Ask("/annotationScores.setScores", mallory, Scores(110_000));
        var served = 0;
        for (var i = 0; !flood.IsCompleted; i++)
        {
            // Measured before ann's request, and the number below after it. Both together prove
            // that she was served in the middle of the flood and not before or after it.
            var hasBegun = await Stored() > 0;
            Assert.Equal(200, (await server.Ask("/dailyStats.setDailyStats", ann, $$"""{"dailyStats":[{"dt":{{Monday}},"xp":{{i}}}]}""")).Status);
            if (hasBegun && await Stored() < 100_000) served++;
        }
        // The request fails at the limit, but the 100,000 records stored until then remain.
        Assert.Equal(413, (await flood).Status);
        Assert.InRange(served, 5, int.MaxValue);
        Assert.Equal(100_000, (await server.Ask("/annotationScores.getScores", mallory)).Body!["annotationScores"]!.AsArray().Count);
        // Existing scores can still improve.
        Assert.Equal(200, (await server.Ask("/annotationScores.setScores", mallory, Scores(1))).Status);

        // Nobody opens the link in the email yet, so the address is not verified and a lower limit
        // applies, somewhere from 900 to below 2000.
        var unproven = $"TOKEN {(await server.Ask("/accounts.createAccount", body: """{"email":"eve@example.org","password":"long enough"}""")).Body!["accessToken"]}";
        Assert.Equal(200, (await server.Ask("/annotationScores.setScores", unproven, Scores(900))).Status);
        Assert.Equal(413, (await server.Ask("/annotationScores.setScores", unproven, Scores(2000))).Status);
        // Works because eve's email was the last one sent.
        await server.Follow(server.LatestLink);
        // The same request that was just refused passes once the address is verified.
        Assert.Equal(200, (await server.Ask("/annotationScores.setScores", unproven, Scores(2000))).Status);
        // Earlier servers stored more for an unverified account. Its records can still improve.
        await server.Services.GetRequiredService<Database>().Do(work => work.Run($"UPDATE accounts SET verified = 0"));
        // The identifier 1 is among the 2000 stored ones, so this adds no record.
        Assert.Equal(200, (await server.Ask("/annotationScores.setScores", unproven, """{"annotationScores":[{"annotationId":"1","play":50}]}""")).Status);

        // Asks the database itself, because it has to see how far a running request has come.
        Task<long> Stored() => server.Services.GetRequiredService<Database>().Read(work => work.First($"SELECT COUNT(*) FROM progress WHERE account = {id}", row => row.Number(0)));

        // The identifiers count up from 0, so a longer list contains the records of a shorter one.
        static string Scores(int count) => $$"""{"annotationScores":[{{string.Join(',', Enumerable.Range(0, count).Select(i => $$"""{"annotationId":"{{i}}"}"""))}}]}""";
    }

    /// <summary>Fifty machines with long names make a day weigh twenty times as much as a real one.</summary>
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task An_account_is_also_limited_by_its_size(string database)
    {
        await using var server = new LiveServer(database);
        var eve = $"TOKEN {(await server.Ask("/accounts.createAccount", body: """{"email":"eve@example.org","password":"long enough"}""")).Body!["accessToken"]}";
        Assert.Equal(200, await Send(machines: 1));
        // The number of days stays the same, so only their weight can be the reason for the
        // refusal.
        Assert.Equal(413, await Send(machines: 50));
        var days = (await server.Ask("/dailyStats.getDailyStats", eve)).Body!["dailyStats"]!.AsArray();
        Assert.Equal(300, days.Count);
        // The parts alone would be about 300 × 50 × 48 = 720,000 characters if all had been
        // stored. The lower bound shows that some of them were, before the limit was reached.
        Assert.InRange(days.ToJsonString().Length, 200_000, 400_000);
        // What is there can still improve.
        Assert.Equal(200, await Send(machines: 1, xp: 70_000));

        async Task<int> Send(int machines, int xp = 7)
        {
            // Counting from 10 gives each name two digits, so that all have 20 characters, up to
            // 59 for fifty machines.
            var parts = string.Join(',', Enumerable.Range(10, machines).Select(i => $$"""{"machine":"{{new string('m', 18)}}{{i}}","xp":{{xp}},"tm":1}"""));
            // Each year gets 28 days of January, which yields 300 different valid dates. The last
            // one, 299, is day 20 of 2010.
            var days = Enumerable.Range(0, 300).Select(i => $$"""{"dt":{"Year":{{2000 + i / 28}},"Month":1,"Day":{{i % 28 + 1}},"DayOfWeek":1},"xp":{{xp}},"parts":[{{parts}}]}""");
            return (await server.Ask("/dailyStats.setDailyStats", eve, $$"""{"dailyStats":[{{string.Join(',', days)}}]}""")).Status;
        }
    }

    /// <summary>The server reads them in parts, which end in the middle of a day.</summary>
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task A_program_receives_all_records_with_plain_names_however_many_there_are(string database)
    {
        await using var server = new LiveServer(database);
        var (_, ann) = await server.SignUp("ann");
        // Sorted by the values of the characters, as are the answers below, so that the comparison
        // does not depend on the server's order.
        string[] names = [.. Enumerable.Range(0, 450).Select(i => $"song.progression_{i},M,+Imaj7,-ii7.annotation.0").Order(StringComparer.Ordinal)];
        // The two names in front, one very long and one not in Latin letters, are accepted but
        // must be missing from the answers.
        string[] sent = [new('x', 200), "小星星", .. names];
        int[] days = [7, 6, 5, 4];
        var scores = sent.Select(name => $$"""{"annotationId":"{{name}}"}""");
        Assert.Equal(200, (await server.Ask("/annotationScores.setScores", ann, $$"""{"annotationScores":[{{string.Join(',', scores)}}]}""")).Status);
        // The XP is sent last, to see that it still comes back first. With it, a day has 453
        // steps.
        var steps = string.Join(',', sent.Select(name => $$"""{"contentId":"{{name}}","type":30}""").Append("""{"contentId":"XP_XP","type":160}"""));
        var played = days.Select(day => $$"""{"dt":{"Year":2024,"Month":3,"Day":{{day}},"DayOfWeek":1},"values":[{{steps}}]}""");
        Assert.Equal(200, (await server.Ask("/dailyProgress.setDailyProgress", ann, $$"""{"dailyProgress":[{{string.Join(',', played)}}]}""")).Status);

        Assert.Equal(names, Names((await server.Ask("/annotationScores.getScores", ann)).Body!["annotationScores"]!, "annotationId").Order(StringComparer.Ordinal));
        var read = (await server.Ask("/dailyProgress.getDailyProgress", ann)).Body!["dailyProgress"]!.AsArray();
        // The days come back with the latest one first, which is the order of the list above.
        Assert.Equal(days, read.Select(day => (int)day!["dt"]!["Day"]!));
        Assert.All(read, day =>
        {
            var all = Names(day!["values"]!, "contentId");
            Assert.Equal("XP_XP", all[0]);
            Assert.Equal(names, all[1..].Order(StringComparer.Ordinal));
        });

        static string[] Names(JsonNode records, string field) => [.. records.AsArray().Select(record => (string)record![field]!)];
    }

    [Fact]
    public async Task A_player_who_asks_for_much_at_once_waits_and_the_others_do_not()
    {
        await using var server = new LiveServer();
        var (_, ann) = await server.SignUp("ann");
        var (_, mallory) = await server.SignUp("mallory");
        var gate = new TaskCompletionSource<bool>();
        // Keeps a write transaction open until the gate opens, so that the requests below have to
        // wait for it.
        var writer = server.Services.GetRequiredService<Database>().Do(_ => gate.Task);
        // The array starts the requests once. A plain query would send them again each time it is
        // enumerated.
        var flood = Enumerable.Range(0, 110).Select(_ => server.Ask("/userLevels.setUserLevel", mallory, "{}")).ToArray();
        // While the transaction is open, a request that writes cannot finish. The first answer can
        // therefore only be a refusal, given because too many are waiting.
        Assert.Equal(503, (await await Task.WhenAny(flood)).Status);
        // The gate is still closed, so this proves that mallory's waiting requests do not hold up
        // ann.
        Assert.Equal(200, (await server.Ask("/dailyStats.getDailyStats", ann)).Status);
        gate.SetResult(true);
        // At most 6 of the 110 may be refused. The others only had to wait.
        Assert.True((await Task.WhenAll(flood)).Count(answer => answer.Status == 200) >= 104);
        await writer;
    }

    /// <summary>Four from each internet address, and a gigabyte from all.</summary>
    [Theory]
    [InlineData(1, 4)]
    [InlineData(70, 256)]
    public async Task Only_some_of_the_largest_requests_are_read_at_once_however_many_accounts_send_them(int addresses, int most)
    {
        const int Accounts = 280;
        // Makes the server take the sender's address from X-Forwarded-For, since all connections
        // really come from this machine.
        await using var server = new LiveServer(settings: ["--FORWARDEDHEADERS_ENABLED", "true"]);
        await server.Services.GetRequiredService<Database>().Do(async work =>
        {
            for (var i = 0; i < Accounts; i++)
            {
                await work.Run($"INSERT INTO accounts (id, email, verified, name, name_key, password, level, created, changes) VALUES ({i}, {i}, 1, {i}, {i}, '', '', 0, 0)");
                // The table holds the hash of a token, and the token of an account is simply its
                // number. This spares 280 sign-ups.
                await work.Run($"INSERT INTO tokens (hash, account, usable, synced, knows, wrote) VALUES ({Secrets.Hash($"{i}")}, {i}, 1, 0, 0, 0)");
            }
            return true;
        });
        var senders = Enumerable.Range(0, Accounts).Select(_ => new TcpClient()).ToArray();
        // Each request announces 4 MiB but sends only 20,000 characters, so a request that is
        // being read stays open.
        for (var i = 0; i < Accounts; i++)
        {
            await senders[i].ConnectAsync("127.0.0.1", new Uri(server.Url).Port);
            // The server answers "100 Continue" when it starts to read, and hangs up after a few seconds if nothing follows.
            await senders[i].GetStream().WriteAsync(Encoding.ASCII.GetBytes(
                $"POST /annotationScores.setScores?api_key={LiveServer.ApiKey} HTTP/1.1\r\nHost: quenta\r\nX-Forwarded-For: 203.0.113.{i % addresses}\r\nAuthorization: TOKEN {i}\r\nContent-Type: application/json\r\nContent-Length: 4194304\r\nExpect: 100-continue\r\n\r\n{new string(' ', 20_000)}"));
        }
        Assert.True(SpinWait.SpinUntil(() => Read() >= most, TimeSpan.FromMinutes(1)));
        // Time for further answers to arrive, in case the server reads more than it should. The
        // check before only waits for the lower bound.
        await Task.Delay(500);
        Assert.Equal(most, Read());
        foreach (var sender in senders) sender.Dispose();

        // Nothing takes the bytes out of the connections, so a sender that was answered once stays
        // counted.
        int Read() => senders.Count(sender => sender.Available > 0);
    }

    [Fact]
    public async Task Slow_senders_at_many_addresses_keep_nobody_else_waiting()
    {
        await using var server = new LiveServer(settings: ["--FORWARDEDHEADERS_ENABLED", "true"]);
        var (_, ann) = await server.SignUp("ann");
        // Long enough for a slow machine. Without it, a request that is kept waiting would hang
        // the test.
        var patience = TimeSpan.FromSeconds(20);
        var senders = new List<StreamReader>();
        for (var i = 0; i < 10; i++) senders.Add(await Begin($"203.0.113.{i}", (await server.SignUp($"mallory{i}")).Token, 4 << 20));
        // Each of them is at its own address, so all ten are being read when ann sends hers.
        foreach (var sender in senders) Assert.Contains(" 100 ", await sender.ReadLineAsync().WaitAsync(patience));
        // The spaces after the JSON change nothing in its meaning, but give the request a body of
        // some size.
        Assert.Equal(200, (await server.Ask("/annotationScores.setScores", ann, """{"annotationScores":[]}""" + new string(' ', 100_000)).WaitAsync(patience)).Status);
        // The announced length is enough for the refusal. The rest of the body is not sent.
        using (var tooLong = await Begin("203.0.113.99", ann, 5 << 20)) Assert.Contains(" 413 ", await tooLong.ReadLineAsync().WaitAsync(patience));
        foreach (var sender in senders) sender.Dispose();

        // The server answers "100 Continue" when it starts to read, and hangs up after a few seconds if nothing follows.
        async Task<StreamReader> Begin(string address, string token, int size)
        {
            var connection = new TcpClient();
            await connection.ConnectAsync("127.0.0.1", new Uri(server.Url).Port);
            await connection.GetStream().WriteAsync(Encoding.ASCII.GetBytes(
                $"POST /annotationScores.setScores?api_key={LiveServer.ApiKey} HTTP/1.1\r\nHost: quenta\r\nX-Forwarded-For: {address}\r\nAuthorization: {token}\r\nContent-Type: application/json\r\nContent-Length: {size}\r\nExpect: 100-continue\r\n\r\n{new string(' ', 20_000)}"));
            // Disposing of the reader also closes the stream and with it the connection.
            return new StreamReader(connection.GetStream());
        }
    }

    /// <summary>
    /// A missing record, a missing step, a step without its contentId, and JSON that ends too
    /// early. Each has to give 400 and not a failure of the server.
    /// </summary>
    [Theory]
    [InlineData("dailyStats.setDailyStats", """{"dailyStats":[null]}""")]
    [InlineData("annotationScores.setScores", """{"annotationScores":[null]}""")]
    [InlineData("dailyProgress.setDailyProgress", $$"""{"dailyProgress":[{"dt":{{Monday}},"values":[null]}]}""")]
    [InlineData("dailyProgress.setDailyProgress", $$"""{"dailyProgress":[{"dt":{{Monday}},"values":[{"type":30}]}]}""")]
    [InlineData("dailyProgress.setDailyProgress", "[")]
    public async Task Invalid_data_is_rejected(string path, string body)
    {
        await using var server = new LiveServer();
        var (_, ann) = await server.SignUp("ann");
        Assert.Equal(400, (await server.Ask("/" + path, ann, body)).Status);
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task The_highest_of_several_levels_sent_at_the_same_time_is_kept(string database)
    {
        await using var server = new LiveServer(database);
        var (_, token) = await server.SignUp("ann");
        for (var round = 1; round <= 20; round++)
        {
            // In the first round, the totals are 10 down to 3 while startLevel rises from 0 to 7,
            // so the highest values come from different requests.
            await Task.WhenAll(Enumerable.Range(0, 8).Select(i => server.Ask("/userLevels.setUserLevel", token, $$"""{"total":{{round * 10 - i}},"startLevel":{{i}}}""")));
            var (_, friends) = await server.Ask("/relationships.getRelationships", token);
            var level = friends!["userLevels"]![0]!;
            // Each field keeps its own maximum. The lowest total of a round is 3 above the highest
            // of the last one, so an old value cannot pass for a new one.
            Assert.Equal((round * 10, 7), ((int)level["total"]!, (int)level["startLevel"]!));
        }
    }
}
