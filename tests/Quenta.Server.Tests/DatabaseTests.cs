/*
 * Checks that a real server keeps working with tables that an older version left behind, and that
 * its database layer copes with transactions and migrations that run at once. The tests start a
 * LiveServer and then act through HTTP requests, or through the Database service of that same
 * server. Apart from the check of faulty locations, they run once per kind of database that
 * LiveServer offers, so PostgreSQL takes part if the environment names one.
 */
using Microsoft.Extensions.DependencyInjection;
using Quenta.Server.Data;
using Quenta.Tests;

namespace Quenta.Server.Tests;

/// <summary>Each file in Databases has the tables of an older version, with one account.</summary>
public class DatabaseTests
{
    /// <summary>
    /// Sent without a login or sign-up before it, so the tables in a file must already know this
    /// token as ann's.
    /// </summary>
    private const string Ann = "TOKEN ZpoDh-r3nV3lfBDL2Kw9aONeNemVZxGmBaoKnZxzHfQ";

    /// <summary>
    /// Pairs the files with the kinds of database: three files and two kinds give six cases. A new
    /// file in the folder joins by itself.
    /// </summary>
    public static TheoryData<string, string> OlderVersions
    {
        get
        {
            var all = new TheoryData<string, string>();
            foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Databases")))
                foreach (var database in LiveServer.Databases) all.Add(Path.GetFileName(file), database);
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(OlderVersions))]
    public async Task The_server_can_use_the_database_of_an_older_version(string version, string database)
    {
        // The statements run before the server starts, so the server meets the old tables at its
        // start.
        await using var server = new LiveServer(database, tables: await File.ReadAllTextAsync(Path.Combine(AppContext.BaseDirectory, "Databases", version)));
        Assert.Equal("verified", (string?)(await server.Ask("/accounts.getStatus", Ann)).Body!["status"]);
        Assert.Equal(200, (await server.LogIn("ann@example.org", "long enough")).Status);
        Assert.Equal(90, (int)(await server.Ask("/annotationScores.getScores", Ann)).Body!["annotationScores"]![0]!["practice"]!);
        Assert.Equal(200, (await server.Ask("/dailyStats.setDailyStats", Ann, """{"dailyStats":[{"dt":{"Year":2024,"Month":3,"Day":4,"DayOfWeek":1},"xp":30,"tm":400}]}""")).Status);
        var day = (await server.Ask("/dailyStats.getDailyStats", Ann)).Body!["dailyStats"]![0]!;
        // The request sent 30, so an answer of 40 shows that the day stored in the file still
        // counts.
        Assert.Equal((40, 400f), ((int)day["xp"]!, (float)day["tm"]!));
        // Counted in the table instead of fixed here, because the files may hold different numbers
        // of steps.
        var steps = await server.Services.GetRequiredService<Database>().Read(work =>
            work.First($"SELECT COUNT(*) FROM progress, accounts WHERE account = id AND name = 'ann' AND kind = 'step'", row => (int)row.Number(0)));
        Assert.Equal(steps, (await server.Ask("/dailyProgress.getDailyProgress", Ann)).Body!["dailyProgress"]!.AsArray().Sum(played => played!["values"]!.AsArray().Count));

        var (cy, token) = await server.SignUp("cy");
        Assert.Equal(200, (await server.Ask("/relationships.setRelationship", Ann, $$"""{"accountId":"0","otherId":"{{cy}}","state":"following","otherState":""}""")).Status);
        // Nothing here creates bo, so that relation has to come from the file, while cy is new.
        Assert.Equal(["ann", "bo", "cy"], (await server.Ask("/relationships.getRelationships", Ann)).Body!["users"]!.AsArray().Select(user => (string?)user!["userName"]));
        Assert.Equal(200, (await server.Ask("/invites.createInvite", token)).Status);
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Two_transactions_that_wait_for_each_other_both_succeed(string database)
    {
        await using var server = new LiveServer(database);
        var data = server.Services.GetRequiredService<Database>();
        await data.Do(work => work.Run($"INSERT INTO attempts (name, count, until) VALUES ('a', 0, 0), ('b', 0, 0)"));
        // The opposite order makes each transaction hold the row that the other one needs next.
        await Task.WhenAll(Count("a", "b"), Count("b", "a"));
        // Each row is counted once by each transaction. A 1 would mean a lost transaction, and a 3
        // one that was repeated without being undone first.
        Assert.Equal([2, 2], await data.Read(work => work.All($"SELECT count FROM attempts", row => row.Number(0))));

        Task<int> Count(string first, string second) => data.Do(async work =>
        {
            await work.Run($"UPDATE attempts SET count = count + 1 WHERE name = {first}");
            // Gives both transactions the time to change their first row before either asks for
            // its second.
            await Task.Delay(200);
            return await work.Run($"UPDATE attempts SET count = count + 1 WHERE name = {second}");
        });
    }

    [Theory]
    [InlineData("host=db user=quenta password=secret dbname=quenta")]
    [InlineData("user=quenta password=secret host=db dbname=quenta")]
    [InlineData("postgres://quenta:secret@db/quenta?a=b")]
    [InlineData("Host=db;Password=a;secret;Username=quenta")]
    public void A_faulty_location_is_refused_without_quoting_its_password(string place) =>
        Assert.DoesNotContain("secret", Assert.Throws<ArgumentException>(() => new Database(place)).ToString());

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task A_migration_runs_once_even_if_several_servers_start_and_older_servers_refuse_to(string database)
    {
        await using var server = new LiveServer(database);
        var place = server.Services.GetRequiredService<ServerSettings>().Database;
        // Adding the same column twice fails, so the four calls below succeed together only if one
        // of them runs this step and the others notice.
        FormattableString[][] steps = [.. Schema.Steps, [$"ALTER TABLE accounts ADD COLUMN color TEXT NOT NULL DEFAULT ''"]];
        await Task.WhenAll(Enumerable.Range(0, 4).Select(_ => Start(steps)));
        // The database now has one step more than this caller knows.
        await Assert.ThrowsAsync<InvalidOperationException>(() => Start(Schema.Steps));

        async Task Start(FormattableString[][] known)
        {
            using var another = new Database(place);
            await another.Prepare(known);
        }
    }
}
