using System.Runtime.CompilerServices;
using System.Text.Json;
using Quenta.Server.Accounts;
using Quenta.Server.Data;
using Quenta.Server.Progress;

namespace Quenta.Server.Friends;

/// <summary>Stores who follows whom, and decides what players see of each other.</summary>
public sealed class FriendBook(Database database, FairDatabase fair)
{
    private const string Following = "following";
    private const string Blocked = "blocked";
    private const string Neither = "default";

    /// <summary>The number of days of a friend's progress that are sent without a separate request.</summary>
    private const int LatestDays = 7;

    /// <summary>
    /// More steps than most players make in that time, to protect followers from a flood. Programs request all of them when the player opens a
    /// friend's page.
    /// </summary>
    private const int MostSteps = 250;

    /// <summary>The same for all friends together: a hundred steps for each, if there are <see cref="MostFriends"/>.</summary>
    private const int MostStepsOfAll = 20_000;

    /// <summary>The number of players whose data is read at a time: a class. Other players get their turn in between.</summary>
    private const int PlayersAtOnce = 25;

    /// <summary>The number of followers that are listed for a player, the latest first.</summary>
    private const int MostFollowers = 100;

    /// <summary>The number of players that one can follow.</summary>
    private const int MostFriends = 200;

    /// <summary>The caller, the players that the caller follows, and the caller's new followers.</summary>
    public Task<Social> Relationships(Caller caller, CancellationToken stop) => fair.Read(caller, async work =>
    {
        var friends = await work.All(
            $"SELECT other FROM relations WHERE account = {caller.Account} AND state = {Following} ORDER BY since, other LIMIT {MostFriends}", row => row.Text(0));
        var followers = await work.All(
            $"SELECT account FROM relations WHERE other = {caller.Account} AND state = {Following} ORDER BY since DESC, account LIMIT {MostFollowers}", row => row.Text(0));
        return await Describe(work, caller, [caller.Account, .. friends], followers, stop);
    }, stop);

    /// <summary>One player or none. Players who have blocked the caller aren't found.</summary>
    public Task<Social> Search(Caller caller, string name, CancellationToken stop) => fair.Read(caller, async work =>
        await work.First(
            $"""
            SELECT id FROM accounts WHERE name_key = {AccountBook.Key(name)}
            AND id NOT IN (SELECT account FROM relations WHERE other = {caller.Account} AND state = {Blocked})
            """,
            row => row.Text(0)) is { } found ? await Describe(work, caller, [found], [], stop) : new Social(), stop);

    public Task<bool> MaySee(Caller caller, string account) => database.Read(work => MaySee(work, caller, account));

    /// <summary>False if the player doesn't exist or has blocked the caller. Null if the caller already follows too many.</summary>
    public async Task<bool?> Relate(Caller caller, string other, string state)
    {
        if (other == caller.Account || state is not (Following or Blocked or Neither)) return false;
        return await fair.Do<bool?>(caller, async work =>
        {
            // Lock the account. Otherwise, a blocked player could start to follow at the same moment, and remain a follower.
            await work.Run($"UPDATE accounts SET changes = changes WHERE id = {(state == Blocked ? caller.Account : other)}");
            if (state == Following && !await MaySee(work, caller, other)) return false;
            if (state == Following && await CountFriends(work, caller, except: other) >= MostFriends) return null;
            if (state == Neither)
            {
                await work.Run($"DELETE FROM relations WHERE account = {caller.Account} AND other = {other}");
                return true;
            }
            // A blocked player no longer follows the caller.
            if (state == Blocked) await work.Run($"DELETE FROM relations WHERE account = {other} AND other = {caller.Account} AND state = {Following}");
            var now = Time.Now;
            // The latest follower is announced. One from when the clock was ahead would stay the latest.
            if (state == Following) await work.Run($"UPDATE relations SET since = {now - 1} WHERE other = {other} AND since >= {now}");
            return await work.Run(
                $"""
                INSERT INTO relations (account, other, state, since)
                SELECT {caller.Account}, id, {state}, {now} FROM accounts WHERE id = {other}
                ON CONFLICT (account, other) DO UPDATE SET state = excluded.state,
                since = CASE WHEN relations.state = excluded.state THEN relations.since ELSE excluded.since END
                """) > 0;
        });
    }

    /// <summary>The latest followers of the caller, the newest first.</summary>
    public Task<List<Notification>> Notifications(Caller caller) => database.Read(work => work.All(
        $"SELECT account, since FROM relations WHERE other = {caller.Account} AND state = {Following} ORDER BY since DESC, account LIMIT {MostFollowers}",
        row => new Notification(new Thing(row.Text(0), "user"), new Thing(caller.Account, "follow"), new Thing("", ""), Time.Stamp(row.Number(1)))));

    public Task<string> Invite(Caller caller) => fair.Do(caller, async work =>
    {
        await work.Run($"INSERT INTO invites (id, account) VALUES ({Secrets.New()[..20]}, {caller.Account}) ON CONFLICT (account) DO NOTHING");
        return (await work.First($"SELECT id FROM invites WHERE account = {caller.Account}", row => row.Text(0)))!;
    });

    /// <summary>Null if the invitation doesn't exist.</summary>
    public Task<string?> NameOfInviter(string invite) => database.Read(work =>
        work.First($"SELECT name FROM accounts, invites WHERE accounts.id = account AND invites.id = {invite}", row => row.Text(0)));

    private static Task<long> CountFriends(Work work, Caller caller, string except) =>
        work.First($"SELECT COUNT(*) FROM relations WHERE account = {caller.Account} AND other <> {except} AND state = {Following}", row => row.Number(0));

    private static async Task<bool> MaySee(Work work, Caller caller, string account) => await work.First(
        $"""
        SELECT id FROM accounts WHERE id = {account}
        AND id NOT IN (SELECT account FROM relations WHERE other = {caller.Account} AND state = {Blocked})
        """,
        row => row.Text(0)) is not null;

    /// <param name="caller">The player who receives the data.</param>
    /// <param name="players">Players whose latest days are included.</param>
    /// <param name="others">Players without their days, which programs request when needed.</param>
    private async Task<Social> Describe(Work work, Caller caller, string[] players, IEnumerable<string> others, CancellationToken stop)
    {
        string[] all = [.. players.Union(others)];
        var users = await work.All($"SELECT id, name, created, level FROM accounts WHERE id IN ({all}) ORDER BY name_key", User.Read);
        var followers = (await work.All(
            $"SELECT other, COUNT(*) FROM relations WHERE other IN ({all}) AND state = {Following} GROUP BY other",
            row => (Player: row.Text(0), Number: (int)row.Number(1)))).ToDictionary(row => row.Player, row => row.Number);
        var mostSteps = Math.Min(MostSteps, MostStepsOfAll / players.Length);
        return new Social
        {
            users = [.. users.Select(user => new SocialUser(
                user.Id, user.Name, Time.Stamp(user.Created), Math.Max(0, followers.GetValueOrDefault(user.Id) - MostFollowers)))],
            relationships = ReadInParts(caller, all, (work, some) => Relationships(work, caller, some), stop),
            userLevels = [.. users.Select(user => user.Level with { accountId = user.Id })],
            userDailyProgress = ReadInParts(caller, players, async (work, some) =>
            {
                var days = await ProgressBook.Days(work, some, LatestDays, mostSteps);
                return some.Select(id => new UserDays(id, [.. days[id]]));
            }, stop),
        };
    }

    /// <summary>Whom these players follow, and who follows them.</summary>
    private static async Task<IEnumerable<Relationship>> Relationships(Work work, Caller caller, string[] players)
    {
        // Don't reveal whom other players have blocked. Earlier servers let a teacher follow a whole school.
        var relationships = (await work.All(
            $"""
            SELECT account, other, state FROM
            (SELECT account, other, state, ROW_NUMBER() OVER (PARTITION BY account ORDER BY since, other) AS place
            FROM relations WHERE account IN ({players}) AND (state = {Following} OR account = {caller.Account})) AS followed WHERE place <= {MostFriends} OR account = {caller.Account}
            """,
            row => new Relationship(row.Text(0), row.Text(1), row.Text(2), Neither))).ToDictionary(row => (row.accountId, row.otherId));
        var followers = await work.All(
            $"""
            SELECT other, account FROM
            (SELECT other, account, ROW_NUMBER() OVER (PARTITION BY other ORDER BY since DESC, account) AS place
            FROM relations WHERE other IN ({players}) AND state = {Following}) AS followers WHERE place <= {MostFollowers}
            """,
            row => (Player: row.Text(0), Follower: row.Text(1)));
        foreach (var pair in followers)
            relationships[pair] = relationships.GetValueOrDefault(pair, new Relationship(pair.Player, pair.Follower, Neither, Neither)) with { otherState = Following };
        return relationships.Values;
    }

    private async IAsyncEnumerable<T> ReadInParts<T>(
        Caller caller, string[] players, Func<Work, string[], Task<IEnumerable<T>>> read, [EnumeratorCancellation] CancellationToken stop)
    {
        foreach (var some in players.Chunk(PlayersAtOnce))
        {
            var part = await fair.Read(caller, async work => new Queue<T>(await read(work, some)), stop);
            // Nothing that was sent stays in memory until the next turn.
            while (part.TryDequeue(out var next)) yield return next;
            await Task.Yield();
        }
    }

    private sealed record User(string Id, string Name, long Created, UserLevel Level)
    {
        public static User Read(Row row) => new(row.Text(0), row.Text(1), row.Number(2),
            row.Text(3) is { Length: > 0 } level ? JsonSerializer.Deserialize<UserLevel>(level)! : new UserLevel());
    }
}
