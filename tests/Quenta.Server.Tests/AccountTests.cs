using System.Net;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Quenta.Server.Accounts;
using Quenta.Server.Data;
using Quenta.Tests;

namespace Quenta.Server.Tests;

public class AccountTests
{
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task An_account_is_created_and_verified_by_email(string database)
    {
        await using var server = new LiveServer(database);
        var (status, made) = await server.Ask("/accounts.createAccount?hl=en", body: """{"email":"Ann@example.org","userName":"ann","password":"pa\"ss\\12"}""");
        Assert.Equal((200, "ann@example.org", "ann", "unverified", ""),
            (status, (string?)made!["email"], (string?)made["userName"], (string?)made["status"], (string?)made["verifyToken"]));
        var token = $"TOKEN {made["accessToken"]}";
        Assert.Equal("unverified", (string?)(await server.Ask("/accounts.getStatus", token)).Body!["status"]);

        // Opening the link alone does nothing, because mail programs follow links by themselves.
        using (var browser = new HttpClient()) Assert.Contains("ann@example.org", await browser.GetStringAsync(server.LatestLink));
        Assert.Equal("unverified", (string?)(await server.Ask("/accounts.getStatus", token)).Body!["status"]);
        Assert.Equal(200, await server.Follow(server.LatestLink));
        var proven = (await server.Ask("/accounts.getStatus", token)).Body!;
        Assert.Equal(("verified", true, "ann", (string?)made["accessToken"]), ((string?)proven["status"], (bool)proven["verified"]!, (string?)proven["userName"], (string?)proven["accessToken"]));

        Assert.Equal(401, (await server.Ask("/accounts.createAccount", body: """{"email":"ann@example.org","userName":"x","password":"12345678"}""")).Status);
        Assert.Equal("ann2", (string?)(await server.Ask("/accounts.createAccount", body: """{"email":"ann@example.com","userName":"Ann","password":"12345678"}""")).Body!["userName"]?.ToString().ToLowerInvariant());
        Assert.Equal(200, (await server.LogIn("ann@example.org", "pa\"ss\\12")).Status);
        Assert.Equal(404, (await server.LogIn("ann@example.org", "pa\"ss\\13")).Status);
        Assert.Equal(404, (await server.LogIn("nobody@example.org", "pa\"ss\\12")).Status);
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task A_forgotten_password_is_replaced_by_email_and_until_then_the_login_is_invalid(string database)
    {
        await using var server = new LiveServer(database);
        await server.SignUp("ann");
        Assert.Equal(404, (await server.Ask("/accounts.resetPassword", body: """{"email":"nobody@example.org"}""")).Status);
        var waiting = (await server.Ask("/accounts.resetPassword", body: """{"email":"ann@example.org"}""")).Body!;
        var token = $"TOKEN {waiting["accessToken"]}";
        Assert.Equal(("", "waiting"), ((string?)waiting["userName"], (string?)(await server.Ask("/accounts.getStatus", token)).Body!["status"]));
        Assert.Equal(403, (await server.Ask("/accounts.getAccount", token)).Status);
        Assert.Equal(403, (await server.Ask("/accounts.deleteAccount", token)).Status);

        Assert.Equal(400, await server.Follow(server.LatestLink, "short"));
        Assert.Equal(404, await server.Follow(server.LatestLink));
        Assert.Equal(200, await server.Follow(server.LatestLink, "new password"));
        Assert.Equal("verified", (string?)(await server.Ask("/accounts.getStatus", token)).Body!["status"]);
        Assert.Equal(404, (await server.LogIn("ann@example.org", "long enough")).Status);
        Assert.Equal(200, (await server.LogIn("ann@example.org", "new password")).Status);
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task A_new_password_locks_out_anyone_who_knew_the_old_one(string database)
    {
        await using var server = new LiveServer(database);
        var (_, thief) = await server.SignUp("ann");
        // With a verified address, a thief could take over the account.
        Assert.Equal(403, (await server.Ask("/accounts.updateEmail", thief, """{"email":"thief@example.org"}""")).Status);
        await server.Ask("/accounts.resetPassword", body: """{"email":"ann@example.org"}""");
        Assert.Equal(200, await server.Follow(server.LatestLink, "new password"));
        Assert.Equal(401, (await server.Ask("/accounts.getStatus", thief)).Status);
        Assert.Equal(404, (await server.LogIn("ann@example.org", "long enough")).Status);
    }

    /// <summary>The owner can't tell an email requested by a stranger from the requested one.</summary>
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task When_several_people_wait_for_an_email_none_of_them_is_logged_in(string database)
    {
        await using var server = new LiveServer(database);
        await server.SignUp("ann");
        var (strangersToken, strangersLetter) = await Reset();
        var (ownersToken, ownersLetter) = await Reset();
        Assert.Equal(200, await server.Follow(strangersLetter, "new password"));
        foreach (var token in (string[])[strangersToken, ownersToken]) Assert.Equal(401, (await server.Ask("/accounts.getStatus", token)).Status);
        await Assert.ThrowsAsync<HttpRequestException>(() => server.Follow(ownersLetter, "another one"));
        Assert.Equal(200, (await server.LogIn("ann@example.org", "new password")).Status);

        // A stranger's email that is too old no longer counts, and its login is gone.
        (strangersToken, _) = await Reset();
        await server.Services.GetRequiredService<Database>().Do(work => work.Run($"UPDATE letters SET until = 0"));
        (ownersToken, ownersLetter) = await Reset();
        Assert.Equal(401, (await server.Ask("/accounts.getStatus", strangersToken)).Status);
        Assert.Equal(200, await server.Follow(ownersLetter, "newer password"));
        Assert.Equal("verified", (string?)(await server.Ask("/accounts.getStatus", ownersToken)).Body!["status"]);

        async Task<(string Token, string Letter)> Reset() =>
            ($"TOKEN {(await server.Ask("/accounts.resetPassword", body: """{"email":"ann@example.org"}""")).Body!["accessToken"]}", server.LatestLink);
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Emails_to_a_previous_address_no_longer_open_the_account(string database)
    {
        await using var server = new LiveServer(database);
        var (_, account) = await server.Ask("/accounts.createAccount", body: """{"email":"mistyped@example.org","userName":"ann","password":"long enough"}""");
        var token = $"TOKEN {account!["accessToken"]}";
        var mistyped = server.LatestLink;
        await server.Ask("/accounts.resetPassword", body: """{"email":"mistyped@example.org"}""");
        var reset = server.LatestLink;
        Assert.Equal(200, (await server.Ask("/accounts.updateEmail", token, """{"email":"ann@example.org"}""")).Status);
        Assert.Equal(404, (await server.Ask($"/accounts.verifyToken?verify_token={CodeOf(mistyped)}")).Status);
        await Assert.ThrowsAsync<HttpRequestException>(() => server.Follow(reset, "a stranger's"));
        Assert.Equal(200, await server.Follow(server.LatestLink));
        Assert.Equal(200, (await server.LogIn("ann@example.org", "long enough")).Status);

        static string CodeOf(string link) => link.Split("code=")[1].Split('&')[0];
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Name_and_address_can_be_changed_unless_taken_and_the_account_can_be_deleted(string database)
    {
        await using var server = new LiveServer(database);
        await server.SignUp("bo");
        var ann = $"TOKEN {(await server.Ask("/accounts.createAccount", body: """{"email":"ann@example.org","userName":"ann","password":"long enough"}""")).Body!["accessToken"]}";
        Assert.Equal(409, (await server.Ask("/accounts.updateUserName?user_name=BO", ann)).Status);
        Assert.Equal(200, (await server.Ask("/accounts.updateUserName?user_name=Ann%20%26%20co", ann)).Status);
        Assert.Equal(409, (await server.Ask("/accounts.updateEmail", ann, """{"email":"bo@example.org"}""")).Status);
        Assert.Equal(200, (await server.Ask("/accounts.updateEmail", ann, """{"email":"ann@example.com"}""")).Status);
        await server.Follow(server.LatestLink);
        var account = (await server.Ask("/accounts.getStatus", ann)).Body!;
        Assert.Equal(("ann@example.com", "Ann & co"), ((string?)account["email"], (string?)account["userName"]));

        var (status, answer) = await server.Ask("/accounts.deleteAccount", ann);
        Assert.Equal((200, "{}"), (status, answer?.ToJsonString()));
        Assert.Equal(401, (await server.Ask("/accounts.getStatus", ann)).Status);
        Assert.Equal(404, (await server.LogIn("ann@example.com", "long enough")).Status);
    }

    [Fact]
    public async Task Passwords_can_be_tried_only_a_few_times()
    {
        await using var server = new LiveServer();
        await server.SignUp("ann");
        for (var i = 0; i < 12; i++) Assert.Equal(200, (await server.LogIn("ann@example.org", "long enough")).Status);
        for (var i = 0; i < 10; i++) Assert.Equal(404, (await server.LogIn("ann@example.org", "guess " + i)).Status);
        Assert.Equal(429, (await server.LogIn("ann@example.org", "long enough")).Status);
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Too_many_attempts_lock_out_one_machine_from_one_account_and_nobody_else(string database)
    {
        await using var server = new LiveServer(database);
        var attempts = server.Services.GetRequiredService<Attempts>();
        for (var i = 0; i < 150; i++) Assert.Equal(i < 10, await attempts.Begin("login", "ann@example.org", "a stranger's"));
        Assert.True(await attempts.Begin("login", "ann@example.org", "ann's"));
        for (var i = 0; i < 100; i++) Assert.Equal(i < 90, await attempts.Begin("login", $"{i}@example.org", "a stranger's"));
        await attempts.Forgive("login", "ann@example.org", "ann's");
        // A household with many networks counts as ten machines.
        for (var i = 0; i < 1100; i++) Assert.Equal(i < 1000, await attempts.Begin("login", $"{i}@example.org", $"a network/{i}"));
        var data = server.Services.GetRequiredService<Database>();
        // If rows with a count of 0 were kept, a stranger could fill the table.
        Assert.Equal(0, await data.Read(work => work.First($"SELECT COUNT(*) FROM attempts WHERE count = 0", row => row.Number(0))));
        // The clock was ahead when the attempts were counted.
        await data.Do(work => work.Run($"UPDATE attempts SET until = until + 86400000"));
        Assert.True(await attempts.Begin("login", "ann@example.org", "a stranger's"));
    }

    /// <summary>All students share one IP address. Only wrong passwords and unopened emails count.</summary>
    [Fact]
    public async Task A_school_of_any_size_can_log_in()
    {
        var limit = Environment.ProcessorCount;
        await using var server = new LiveServer(settings: ["--ATTEMPTS", $"{limit}"]);
        for (var i = 0; i <= limit; i++) await server.SignUp($"pupil{i}");
        var logins = await Task.WhenAll(Enumerable.Range(0, 3 * limit).Select(i => server.LogIn($"pupil{i % limit}@example.org", "long enough")));
        Assert.All(logins, login => Assert.Equal(200, login.Status));
        for (var i = 0; i <= limit; i++)
            Assert.Equal(i < limit ? 200 : 429, (await server.Ask("/accounts.createAccount", body: $$"""{"email":"{{i}}@example.org","password":"long enough"}""")).Status);
    }

    [Fact]
    public async Task A_guessed_code_is_rejected_without_waiting_in_the_queue()
    {
        await using var server = new LiveServer();
        var turns = server.Services.GetRequiredService<Turns>();
        var others = Enumerable.Range(0, Environment.ProcessorCount).Select(i => turns.Take("", $"{i}", default).AsTask()).ToArray();
        using var browser = new HttpClient { Timeout = TimeSpan.FromMinutes(1) };
        var form = new FormUrlEncodedContent(new Dictionary<string, string> { ["code"] = "guessed", ["password"] = "long enough" });
        try
        {
            Assert.Equal(404, (int)(await browser.PostAsync(server.Url + "/verify", form)).StatusCode);
        }
        finally
        {
            foreach (var other in others) (await other).Dispose();
        }
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(1000, 1)]
    [InlineData(1, 1000)]
    public async Task Nobody_waits_for_a_stranger_who_logs_in_again_and_again_or_has_gone(int accounts, int machines)
    {
        var patience = TimeSpan.FromSeconds(10);
        using var turns = Turns.OfPasswords();
        using var gone = new CancellationTokenSource();
        var flood = Enumerable.Range(0, 1000).Select(i => turns.Take($"{i % accounts}", $"a stranger's/{i % machines}", gone.Token).AsTask()).ToArray();
        var player = turns.Take("ann", "ann's", default).AsTask();
        var current = await Task.WhenAny(flood);
        (await current).Dispose();
        (await player.WaitAsync(patience)).Dispose();

        await gone.CancelAsync();
        foreach (var request in flood.Where(request => request != current))
        {
            try
            {
                (await request).Dispose();
            }
            catch (OperationCanceledException)
            {
            }
        }
        Assert.True((await turns.Take("0", "a stranger's/0", default).AsTask().WaitAsync(patience)).IsAcquired);
    }

    [Fact]
    public async Task A_newcomer_is_next_when_a_crowd_of_machines_has_had_its_turns()
    {
        using var turns = new Turns(3, mostOfAll: 1);
        var crowd = Enumerable.Range(0, 300).Select(i => turns.Take($"{i}", $"{i % 10}", default).AsTask()).ToList();
        for (var i = 0; i < 10; i++) await EndOne();
        var newcomer = turns.Take("ann", "ann's", default).AsTask();
        await EndOne();
        (await newcomer.WaitAsync(TimeSpan.FromSeconds(10))).Dispose();
        while (crowd.Count > 0) await EndOne();

        async Task EndOne()
        {
            var current = await Task.WhenAny(crowd);
            crowd.Remove(current);
            (await current).Dispose();
        }
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Of_several_players_who_take_a_name_or_an_address_at_the_same_moment_one_gets_it(string database)
    {
        await using var server = new LiveServer(database);
        var players = await Task.WhenAll(Enumerable.Range(0, 8).Select(async i =>
            $"TOKEN {(await server.Ask("/accounts.createAccount", body: $$"""{"email":"{{i}}@example.org","password":"long enough"}""")).Body!["accessToken"]}"));
        for (var round = 0; round < 5; round++)
        {
            AssertOneIsFirst(await Task.WhenAll(players.Select(player => server.Ask($"/accounts.updateUserName?user_name=ann{round}", player))));
            AssertOneIsFirst(await Task.WhenAll(players.Select(player => server.Ask("/accounts.updateEmail", player, $$"""{"email":"ann{{round}}@example.org"}"""))));
        }

        static void AssertOneIsFirst((int Status, JsonNode? Body)[] answers) =>
            Assert.Equal([200, .. Enumerable.Repeat(409, answers.Length - 1)], answers.Select(answer => answer.Status).Order());
    }

    [Theory]
    [InlineData("203.0.113.7", "203.0.113.7", "203.0.113.7")]
    [InlineData("::ffff:203.0.113.7", "203.0.113.7", "203.0.113.7")]
    [InlineData("2001:db8:7:12ab:1:2:3:4", "20010DB80007/12", "20010DB80007")]
    public void A_household_has_one_machine_and_few_neighbors(string address, string machine, string neighborhood)
    {
        var context = new DefaultHttpContext { Connection = { RemoteIpAddress = IPAddress.Parse(address) } };
        Assert.Equal((machine, neighborhood), (Internet.Machine(context), Internet.Neighborhood(machine)));
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task An_account_keeps_the_hundred_logins_that_were_used_last(string database)
    {
        await using var server = new LiveServer(database);
        var (id, first) = await server.SignUp("ann");
        var unused = await LogIn();
        var data = server.Services.GetRequiredService<Database>();
        await data.Do(work => work.Run($"UPDATE tokens SET since = 0"));
        await server.Ask("/accounts.getAccount", first);
        var known = await Stamp("activityTime");
        // An older login has written since.
        await data.Do(async work =>
        {
            for (var i = 0; i < 150; i++) await work.Run($"INSERT INTO tokens (hash, account, usable, synced, knows, wrote) VALUES ({$"{i}"}, {id}, 1, {i}, 0, {(i == 0 ? 1 : 0)})");
            return await work.Run($"UPDATE accounts SET changes = 1 WHERE id = {id}");
        });
        var latest = await LogIn();
        Assert.Equal(100, await data.Read(work => work.First($"SELECT COUNT(*) FROM tokens", row => row.Number(0))));
        foreach (var (token, status) in ((string, int)[])[(first, 200), (unused, 401), (latest, 200)]) Assert.Equal(status, (await server.Ask("/accounts.getStatus", token)).Status);
        Assert.NotEqual(known, (string?)(await server.Ask("/accounts.getAccount", first)).Body!["prevActivity"]);

        // The clock was ahead while all of these logins were used.
        await data.Do(work => work.Run($"UPDATE tokens SET synced = {long.MaxValue / 2}"));
        var (earlier, later) = (await LogIn(), await LogIn());
        foreach (var token in (string[])[earlier, later]) Assert.Equal(200, (await server.Ask("/accounts.getStatus", token)).Status);

        async Task<string> LogIn() => $"TOKEN {(await server.LogIn("ann@example.org", "long enough")).Body!["accessToken"]}";

        async Task<string?> Stamp(string field) => (string?)(await server.Ask("/accounts.getAccount", first)).Body!["account"]![field];
    }

    [Fact]
    public async Task Only_programs_with_the_key_are_served_and_none_is_told_to_log_out()
    {
        await using var server = new LiveServer();
        var (_, ann) = await server.SignUp("ann");
        using var stranger = new HttpClient { DefaultRequestHeaders = { { "Authorization", ann } } };
        Assert.Equal(403, (int)(await stranger.GetAsync(server.Url + "/accounts.getStatus?api_key=1&source=app")).StatusCode);
        Assert.Equal(200, (await server.Ask("/ping.checkAvailability")).Status);
        Assert.Equal(400, (await server.Ask("/accounts.createAccount", body: """{"email":"Eve <eve@example.org>","userName":"eve","password":"12345678"}""")).Status);
    }
}
