using System.Text.Json;
using Quenta.Server.Accounts;
using Quenta.Server.Data;
using Quenta.Server.Progress;

namespace Quenta.Server.Friends;

/// <summary>Who follows whom, and what players see of each other.</summary>
public sealed class FriendBook(Database database)
{
    private const string Following = "following";
    private const string Blocked = "blocked";
    private const string Neither = "default";

    /// <summary>So much of a friend's progress comes unasked.</summary>
    private const int LatestDays = 7;

    /// <summary>More than anybody plays in that time: who follows a player may send him no flood.</summary>
    private const int MostSteps = 1000;

    /// <summary>The caller, whom he follows and who follows him.</summary>
    public Task<Social> Relationships(Caller caller) => database.Read(async work =>
    {
        var me = caller.Account;
        var users = await work.All(
            $"""
            SELECT id, name, created, level FROM accounts WHERE id = {me}
            OR id IN (SELECT other FROM relations WHERE account = {me} AND state = {Following})
            OR id IN (SELECT account FROM relations WHERE other = {me} AND state = {Following})
            ORDER BY name_key
            """,
            User.Read);
        var rows = new List<Relationship>();
        foreach (var user in users) rows.AddRange(await Relations(work, user.Id, isMine: user.Id == me));
        return (await Describe(work, users)) with { relationships = rows };
    });

    /// <summary>One player or none. Who has blocked the caller isn't found.</summary>
    public Task<Social> Search(Caller caller, string name) => database.Read(async work =>
    {
        var users = await work.All(
            $"""
            SELECT id, name, created, level FROM accounts WHERE name_key = {AccountBook.Key(name)}
            AND id NOT IN (SELECT account FROM relations WHERE other = {caller.Account} AND state = {Blocked})
            """,
            User.Read);
        return (await Describe(work, users)) with { relationships = users is [var user] ? await Relations(work, user.Id, isMine: user.Id == caller.Account) : [] };
    });

    public Task<bool> MaySee(Caller caller, string account) => database.Read(work => MaySee(work, caller, account));

    /// <summary>False when there is no such player to be followed or blocked.</summary>
    public async Task<bool> Relate(Caller caller, string other, string state)
    {
        if (other == caller.Account || state is not (Following or Blocked or Neither)) return false;
        return await database.Do(async work =>
        {
            // Who is being blocked could else begin to follow at the same moment, and go on.
            await work.Run($"UPDATE accounts SET changes = changes WHERE id = {(state == Blocked ? caller.Account : other)}");
            if (state == Following && !await MaySee(work, caller, other)) return false;
            if (state == Neither)
            {
                await work.Run($"DELETE FROM relations WHERE account = {caller.Account} AND other = {other}");
                return true;
            }
            // Who is blocked no longer follows.
            if (state == Blocked) await work.Run($"DELETE FROM relations WHERE account = {other} AND other = {caller.Account} AND state = {Following}");
            return await work.Run(
                $"""
                INSERT INTO relations (account, other, state, since)
                SELECT {caller.Account}, id, {state}, {Time.Now} FROM accounts WHERE id = {other}
                ON CONFLICT (account, other) DO UPDATE SET state = excluded.state,
                since = CASE WHEN relations.state = excluded.state THEN relations.since ELSE excluded.since END
                """) > 0;
        });
    }

    /// <summary>Who has begun to follow the caller, the latest first.</summary>
    public Task<List<Notification>> Notifications(Caller caller) => database.Read(work => work.All(
        $"SELECT account, since FROM relations WHERE other = {caller.Account} AND state = {Following} ORDER BY since DESC, account",
        row => new Notification(new Thing(row.Text(0), "user"), new Thing(caller.Account, "follow"), new Thing("", ""), Time.Stamp(row.Number(1)))));

    public Task<string> Invite(Caller caller) => database.Do(async work =>
    {
        await work.Run($"INSERT INTO invites (id, account) VALUES ({Secrets.New()[..20]}, {caller.Account}) ON CONFLICT (account) DO NOTHING");
        return (await work.First($"SELECT id FROM invites WHERE account = {caller.Account}", row => row.Text(0)))!;
    });

    /// <summary>Null for an invitation that doesn't exist.</summary>
    public Task<string?> NameOfInviter(string invite) => database.Read(work =>
        work.First($"SELECT name FROM accounts, invites WHERE accounts.id = account AND invites.id = {invite}", row => row.Text(0)));

    private static async Task<bool> MaySee(Work work, Caller caller, string account) => await work.First(
        $"""
        SELECT id FROM accounts WHERE id = {account}
        AND id NOT IN (SELECT account FROM relations WHERE other = {caller.Account} AND state = {Blocked})
        """,
        row => row.Text(0)) is not null;

    private static async Task<Social> Describe(Work work, List<User> users)
    {
        var days = new List<UserDays>();
        foreach (var user in users) days.Add(new UserDays(user.Id, await ProgressBook.Days(work, user.Id, LatestDays, MostSteps)));
        return new Social
        {
            users = [.. users.Select(user => new SocialUser(user.Id, user.Name, Time.Stamp(user.Created)))],
            userLevels = [.. users.Select(user => user.Level with { accountId = user.Id })],
            userDailyProgress = days,
        };
    }

    // Whom somebody has blocked is nobody else's business.
    private static Task<List<Relationship>> Relations(Work work, string account, bool isMine) => work.All(
        $"""
        SELECT others.id, COALESCE(mine.state, {Neither}), COALESCE(theirs.state, {Neither}) FROM accounts AS others
        LEFT JOIN relations AS mine ON mine.account = {account} AND mine.other = others.id AND (mine.state = {Following} OR {isMine} = 1)
        LEFT JOIN relations AS theirs ON theirs.account = others.id AND theirs.other = {account} AND theirs.state = {Following}
        WHERE mine.state IS NOT NULL OR theirs.state IS NOT NULL ORDER BY others.id
        """,
        row => new Relationship(account, row.Text(0), row.Text(1), row.Text(2)));

    private sealed record User(string Id, string Name, long Created, UserLevel Level)
    {
        public static User Read(Row row) => new(row.Text(0), row.Text(1), row.Number(2),
            row.Text(3) is { Length: > 0 } level ? JsonSerializer.Deserialize<UserLevel>(level)! : new UserLevel());
    }
}
