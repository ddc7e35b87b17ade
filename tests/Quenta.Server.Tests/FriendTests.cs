/*
 * Checks what players see of each other: search, following, blocking, notifications, invitations,
 * and how much data of others the server passes on. The tests sign players up on a LiveServer, act
 * with their tokens, and judge mostly by what /relationships.getRelationships returns to one of
 * them. Where a test needs hundreds of players, it writes accounts and relations straight into the
 * tables through the Database service. Small local functions named Relate send the changes of a
 * relation.
 */
using Microsoft.Extensions.DependencyInjection;
using Quenta.Server.Data;
using Quenta.Tests;

namespace Quenta.Server.Tests;

public class FriendTests
{
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Players_can_find_follow_and_block_each_other(string database)
    {
        await using var server = new LiveServer(database);
        var (annId, ann) = await server.SignUp("ann");
        var (boId, bo) = await server.SignUp("bo");
        // The higher level goes first, so that the search below would find 1 instead of 4 if the
        // later request simply replaced it.
        await server.Ask("/userLevels.setUserLevel", bo, """{"accountId":"0","total":4}""");
        await server.Ask("/userLevels.setUserLevel", bo, """{"accountId":"0","total":1}""");
        await server.Ask("/dailyProgress.setDailyProgress", bo,
            """{"dailyProgress":[{"dt":{"Year":2024,"Month":3,"Day":4,"DayOfWeek":1},"latestTimeStamp":"","values":[{"contentId":"XP_XP","type":160,"toScore":40}]}]}""");

        // The capitals must find bo anyway. The lists named after "with" come in the same answer,
        // next to the users.
        var found = (await server.Ask("/users.searchUser?user_name=BO&with=userLevels,userDailyProgress", ann)).Body!;
        Assert.Equal((boId, 4, 40), ((string?)found["users"]![0]!["id"], (int)found["userLevels"]![0]!["total"]!,
            (int)found["userDailyProgress"]![0]!["dailyProgress"]![0]!["values"]![0]!["toScore"]!));
        // Pasted into an SQL statement, this name would match everybody. As a plain value it
        // matches nobody.
        Assert.Equal("[]", (await server.Ask("/users.searchUser?user_name=' OR 1=1 --", ann)).Body!["users"]!.ToJsonString());

        Assert.Equal(200, await Relate(ann, boId, "following"));
        // One follow appears as two rows, one from each side, and both players receive both rows.
        string[] isFollowed = [$"{annId} follows {boId}", $"{boId} is followed by {annId}"];
        Assert.Equal(isFollowed, await Relations(ann));
        Assert.Equal(isFollowed, await Relations(bo));
        // The time limit lies far ahead, so that it does not cut off the notification that was
        // just created.
        var news = (await server.Ask("/notifications.getNotifications?until_time=2100-01-01T00:00:00", bo)).Body!["notifications"]![0]!;
        Assert.Equal((annId, "user", boId, "follow"),
            ((string?)news["actor"]!["id"], (string?)news["actor"]!["type"], (string?)news["action"]!["id"], (string?)news["action"]!["type"]));
        // The same request is repeated after the block below, where it has to fail.
        Assert.Equal(200, (await server.Ask($"/dailyProgress.getDailyProgress?account_id={boId}", ann)).Status);

        Assert.Equal(200, await Relate(bo, annId, "blocked"));
        // The block also ends the follow that existed. Ann gets no row at all, so she cannot see
        // that she was blocked, while bo sees his own block.
        Assert.Empty(await Relations(ann));
        Assert.Equal($"{boId} blocks {annId}", Assert.Single(await Relations(bo)));
        // To a blocked player, the other one looks like an account that does not exist: 404 here
        // and for the progress, and nothing in the search.
        Assert.Equal(404, await Relate(ann, boId, "following"));
        Assert.Equal(404, (await server.Ask($"/dailyProgress.getDailyProgress?account_id={boId}", ann)).Status);
        Assert.Equal("[]", (await server.Ask("/users.searchUser?user_name=bo", ann)).Body!["users"]!.ToJsonString());
        // The state "default" lifts the block, after which the follow that just failed succeeds
        // again.
        Assert.Equal(200, await Relate(bo, annId, "default"));
        Assert.Equal(200, await Relate(ann, boId, "following"));

        async Task<int> Relate(string token, string other, string state) =>
            (await server.Ask("/relationships.setRelationship", token, $$"""{"accountId":"0","otherId":"{{other}}","state":"{{state}}","otherState":""}""")).Status;

        // Turns the rows into short sentences that can be compared. A state other than "following"
        // and "blocked" counts as the mirrored row of a follow. True sorts after false, so the
        // descending order puts the sentences that start with ann's id first, whatever order the
        // server chose.
        async Task<string[]> Relations(string token) => [.. (await server.Ask("/relationships.getRelationships", token)).Body!["relationships"]!.AsArray()
            .Select(row => (string?)row!["state"] switch
            {
                "following" => $"{row["accountId"]} follows {row["otherId"]}",
                "blocked" => $"{row["accountId"]} blocks {row["otherId"]}",
                _ => $"{row["accountId"]} is followed by {row["otherId"]}",
            })
            .OrderByDescending(row => row.StartsWith(annId, StringComparison.Ordinal))];
    }

    [Fact]
    public async Task Nobody_learns_whom_a_friend_has_blocked()
    {
        await using var server = new LiveServer();
        var (_, ann) = await server.SignUp("ann");
        var (boId, bo) = await server.SignUp("bo");
        var (cydId, _) = await server.SignUp("cyd");
        await Relate(ann, boId, "following");
        await Relate(ann, cydId, "following");
        // Ann follows both of them, so this is a relation between two players whose data she
        // receives.
        await Relate(bo, cydId, "blocked");
        var relationships = (await server.Ask("/relationships.getRelationships", ann)).Body!["relationships"]!.AsArray();
        // Makes sure that the relations did arrive. Without it, an empty answer would pass the
        // check below.
        Assert.Equal(2, relationships.Count(row => (string?)row!["state"] == "following"));
        Assert.DoesNotContain(relationships, row => (string?)row!["state"] == "blocked");

        Task Relate(string token, string other, string state) => server.Ask("/relationships.setRelationship", token, $$"""{"otherId":"{{other}}","state":"{{state}}"}""");
    }

    [Fact]
    public async Task An_invitation_shows_the_name_of_the_player_as_plain_text()
    {
        await using var server = new LiveServer();
        var (_, ann) = await server.SignUp("ann");
        // The name is escaped for the address and arrives as "<b>ann", which a page must not treat
        // as a tag.
        await server.Ask("/accounts.updateUserName?user_name=%3Cb%3Eann", ann);
        var invite = (await server.Ask("/invites.createInvite", ann)).Body!["invite"]!["identifier"];
        // A separate client without a key or token, because whoever opens an invitation has
        // neither.
        using var browser = new HttpClient();
        Assert.Contains("&lt;b&gt;ann plays with Quenta", await browser.GetStringAsync($"{server.Url}/create-account?invite={invite}"));
        // An identifier that belongs to no invitation gives no page.
        Assert.Equal(404, (int)(await browser.GetAsync($"{server.Url}/create-account?invite=x")).StatusCode);
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task A_friend_cannot_flood_others_with_data(string database)
    {
        await using var server = new LiveServer(database);
        var (_, annToken) = await server.SignUp("ann");
        var (mallory, token) = await server.SignUp("mallory");
        await server.Ask("/relationships.setRelationship", annToken, $$"""{"accountId":"0","otherId":"{{mallory}}","state":"following","otherState":""}""");
        // There are two ways to flood: 1500 short records, and a single one with a text of a
        // million characters.
        var steps = Enumerable.Range(0, 1500).Select(i => Step($"{i}", "")).Append(Step("long", new string('x', 1_000_000)));
        await server.Ask("/dailyProgress.setDailyProgress", token,
            $$"""{"dailyProgress":[{"dt":{"Year":2026,"Month":5,"Day":4,"DayOfWeek":1},"values":[{{string.Join(',', steps)}}]}]}""");

        var (_, friends) = await server.Ask("/relationships.getRelationships", annToken);
        // Shows that the request was not refused as a whole. Ann has played nothing herself, so
        // these days come from mallory.
        Assert.Contains(friends!["userDailyProgress"]!.AsArray(), user => user!["dailyProgress"]!.AsArray().Count > 0);
        // The limit is half of the long text alone, so that text cannot have been passed on in
        // full.
        Assert.InRange(friends.ToJsonString().Length, 1, 500_000);

        static string Step(string id, string text) => $$"""
            {"contentId":"{{id}}","isVg":false,"fromPercentage":0,"toPercentage":1,"fromSeries":0,"toSeries":0,"maxSeries":0,"fromScore":0,"toScore":1,"updated":true,"instr":0,"type":3,"typeString":"{{text}}"}
            """;
    }

    /// <summary>The program counts a friend's streak by it.</summary>
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task The_XP_of_each_day_arrives_even_after_a_busy_one(string database)
    {
        await using var server = new LiveServer(database);
        var (_, ann) = await server.SignUp("ann");
        // The first round stores 40 XP for each of three days. The second one adds 300 steps to
        // each of the same days, 900 in total, and leaves the XP out.
        foreach (var steps in (string[])["""{"contentId":"XP_XP","type":160,"toScore":40}""", string.Join(',', Enumerable.Range(0, 300).Select(i => $$"""{"contentId":"{{i}}","type":30}"""))])
        {
            var days = Enumerable.Range(4, 3).Select(day => $$"""{"dt":{"Year":2024,"Month":3,"Day":{{day}},"DayOfWeek":1},"values":[{{steps}}]}""");
            await server.Ask("/dailyProgress.setDailyProgress", ann, $$"""{"dailyProgress":[{{string.Join(',', days)}}]}""");
        }
        // Ann follows nobody, so the first entry is her own.
        var received = (await server.Ask("/relationships.getRelationships", ann)).Body!["userDailyProgress"]![0]!["dailyProgress"]!.AsArray();
        // The latest day comes first, and the XP comes first within each day. If the steps were
        // cut off without regard to their kind, the 300 of the latest day could push out the XP of
        // the others.
        Assert.Equal([(6, 40), (5, 40), (4, 40)], received.Select(day => ((int)day!["dt"]!["Day"]!, (int)day["values"]![0]!["toScore"]!)));
    }

    /// <summary>Each of them alone could send more.</summary>
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task Many_friends_together_cannot_flood_others_either(string database)
    {
        await using var server = new LiveServer(database);
        var (ann, token) = await server.SignUp("ann");
        await server.Services.GetRequiredService<Database>().Do(async work =>
        {
            for (var i = 0; i < 100; i++)
            {
                // The creation time 0 marks these accounts for the statement below, which must
                // leave ann out.
                await work.Run($"INSERT INTO accounts (id, email, verified, name, name_key, password, level, created, changes) VALUES ({$"{i}"}, {$"{i}"}, 1, {$"{i}"}, {$"{i}"}, '', '', 0, 0)");
                await work.Run($"INSERT INTO relations (account, other, state, since) VALUES ({ann}, {$"{i}"}, 'following', {i})");
            }
            // Joins 100 players with 100 steps and 4 variants, so each player gets 400 steps,
            // 40,000 in total. An item contains both numbers, as in "30 False 17 3", to be unique
            // within its player and day.
            return await work.Run(
                $"""
                INSERT INTO progress (account, kind, day, item, body, changed)
                SELECT players.id, 'step', 20240304, '30 False ' || steps.id || ' ' || more.id, {"{}"}, 1
                FROM accounts AS players, accounts AS steps, accounts AS more WHERE players.created = 0 AND steps.created = 0 AND more.id IN ('1', '2', '3', '4')
                """);
        });
        // Ann receives her own entry as well, and it has no steps.
        var friends = (await server.Ask("/relationships.getRelationships", token)).Body!["userDailyProgress"]!.AsArray().Where(user => (string?)user!["accountId"] != ann);
        int[] steps = [.. friends.Select(user => user!["dailyProgress"]!.AsArray().Sum(day => day!["values"]!.AsArray().Count))];
        Assert.Equal(100, steps.Length);
        // Each friend is cut from 400 steps to between 100 and 200, so the limit is shared out. If
        // it were used up in order, the last friends would arrive empty.
        Assert.All(steps, count => Assert.InRange(count, 100, 200));
    }

    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task A_blocked_player_cannot_follow_again_by_asking(string database)
    {
        await using var server = new LiveServer(database);
        var (ann, annToken) = await server.SignUp("ann");
        // The outcome depends on which request comes first, so one round proves little. Each round
        // needs a new player, because the last one is blocked.
        for (var round = 0; round < 10; round++)
        {
            var (mallory, token) = await server.SignUp($"mallory{round}");
            // The seventh of twelve requests is the block, with follows before and after it. Their
            // statuses are not checked, since a follow may rightly succeed before the block and
            // fail after it.
            await Task.WhenAll(Enumerable.Range(0, 12).Select(i => i == 6 ? Relate(annToken, mallory, "blocked") : Relate(token, ann, "following")));
            var (_, friends) = await server.Ask("/relationships.getRelationships", token);
            // The one user left is mallory. A follow that slipped in after the block would bring
            // ann into the list.
            Assert.Single(friends!["users"]!.AsArray());
        }

        Task Relate(string token, string other, string state) => server.Ask(
            "/relationships.setRelationship", token, $$"""{"accountId":"0","otherId":"{{other}}","state":"{{state}}","otherState":""}""");
    }

    /// <summary>The teacher has more followers than a program can show, and one student follows more players than anyone knows.</summary>
    [Theory]
    [MemberData(nameof(LiveServer.Databases), MemberType = typeof(LiveServer))]
    public async Task A_school_follows_its_teacher(string database)
    {
        await using var server = new LiveServer(database);
        var (teacher, token) = await server.SignUp("teacher");
        var (pupil, pupilToken) = await server.SignUp("pupil");
        await server.Services.GetRequiredService<Database>().Do(async work =>
        {
            for (var i = 0; i < 300; i++)
            {
                // As above, the creation time 0 tells these accounts from those that signed up.
                await work.Run($"INSERT INTO accounts (id, email, verified, name, name_key, password, level, created, changes) VALUES ({$"{i}"}, {$"{i}"}, 1, {$"{i}"}, {$"{i}"}, '', '', 0, 0)");
                // The times rise with the number, which makes 299 the latest follower.
                await work.Run($"INSERT INTO relations (account, other, state, since) VALUES ({$"{i}"}, {teacher}, 'following', {i})");
            }
            // Brings the pupil to 200 followed players, without the teacher among them.
            return await work.Run($"INSERT INTO relations (account, other, state, since) SELECT {pupil}, id, 'following', 0 FROM accounts WHERE created = 0 LIMIT 200");
        });

        var (_, answer) = await server.Ask("/relationships.getRelationships", token);
        // The teacher and 100 of the 300 followers. The next line expects the other 200 as a mere
        // number.
        Assert.Equal(101, answer!["users"]!.AsArray().Count);
        Assert.Equal(200, (int)answer["users"]!.AsArray().Single(user => (string?)user!["id"] == teacher)!["moreFollowers"]!);
        Assert.Equal("299", await LatestFollower());
        // Earlier servers let the teacher follow everybody, too.
        await server.Services.GetRequiredService<Database>().Do(work =>
            work.Run($"INSERT INTO relations (account, other, state, since) SELECT {teacher}, id, 'following', 0 FROM accounts WHERE id <> {teacher}"));
        // The teacher now follows the pupil too, and so the pupil receives the teacher's
        // relations.
        var relationships = (await server.Ask("/relationships.getRelationships", pupilToken)).Body!["relationships"]!.AsArray();
        // The teacher follows 301 accounts, 300 from the loop and the pupil, and the answer stops
        // at 200.
        Assert.Equal(200, relationships.Count(row => (string?)row!["accountId"] == teacher && (string?)row["state"] == "following"));
        // The pupil already follows 200 players, so one more is refused. A block has to work even
        // then, as the next request shows.
        Assert.Equal(409, (await server.Ask("/relationships.setRelationship", pupilToken, $$"""{"otherId":"{{teacher}}","state":"following"}""")).Status);
        Assert.Equal(200, (await server.Ask("/relationships.setRelationship", pupilToken, $$"""{"otherId":"{{teacher}}","state":"blocked"}""")).Status);

        // The clock was ahead when the others followed.
        await server.Services.GetRequiredService<Database>().Do(work => work.Run($"UPDATE relations SET since = {long.MaxValue / 2}"));
        // A follow with the present time would sort behind those changed above, and the teacher
        // would not hear of it. Half of the largest number leaves room for later times without an
        // overflow.
        var (newcomer, newcomerToken) = await server.SignUp("newcomer");
        Assert.Equal(200, (await server.Ask("/relationships.setRelationship", newcomerToken, $$"""{"otherId":"{{teacher}}","state":"following"}""")).Status);
        Assert.Equal(newcomer, await LatestFollower());

        // Relies on the latest notification being the first one.
        async Task<string?> LatestFollower() => (string?)(await server.Ask("/notifications.getNotifications", token)).Body!["notifications"]![0]!["actor"]!["id"];
    }
}
