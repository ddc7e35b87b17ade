using System.Net.Mail;
using Quenta.Server.Data;

namespace Quenta.Server.Accounts;

/// <summary>The response to a login. The names are part of the protocol.</summary>
public sealed record LoginResponse(string accessToken, string email, string userName, string status, string accountId, bool verified)
{
    public string verifyToken => "";

    public string source => "email";
}

/// <summary>An email whose link was opened.</summary>
/// <param name="Token">The hash of the login that waits for a new password; empty if the email only verifies the address.</param>
/// <param name="Machine">The machine that requested the email.</param>
/// <param name="Waiting">The number of waiting logins. If there are several, nobody can tell which one is the owner's.</param>
public sealed record OpenedLetter(string Account, string Email, string Token, string Machine, long Waiting)
{
    public bool LetsIn => Token.Length > 0 && Waiting == 1;
}

/// <summary>Creates, verifies, changes and deletes accounts.</summary>
public sealed class AccountBook(Database database, FairDatabase fair, Attempts attempts)
{
    private const int ShortestPassword = 8;
    private const int LongestName = 40;
    private const int LongestAddress = 254;

    /// <summary>The number of logins that an account keeps. Others are deleted, the longest unused first.</summary>
    private const int MostLogins = 100;

    private static readonly TimeSpan LetterLasts = TimeSpan.FromDays(1);

    public static bool IsPassword(string? password) => password is { Length: >= ShortestPassword and <= 200 };

    /// <summary>The address in its stored form; null if it isn't valid.</summary>
    public static string? Address(string? text)
    {
        var address = text?.Trim().ToLowerInvariant();
        return address is { Length: <= LongestAddress } && MailAddress.TryCreate(address, out var parsed) && parsed.Address == address ? address : null;
    }

    /// <summary>Null if the address already has an account. Wait for one of the <see cref="Turns"/> before.</summary>
    public async Task<LoginResponse?> Create(string email, string name, string password)
    {
        var hash = Secrets.HashPassword(password);
        return await database.Do(async work =>
        {
            var id = Secrets.New()[..16];
            var wanted = Name(name) ?? "player";
            // In growing steps, because thousands of players may have the same name.
            for (var number = 1; ; number += Random.Shared.Next(1, number + 1))
            {
                var free = number == 1 ? wanted : $"{wanted}{number}";
                var made = await work.Run(
                    $"""
                    INSERT INTO accounts (id, email, verified, name, name_key, password, level, created, changes)
                    VALUES ({id}, {email}, 0, {free}, {Key(free)}, {hash}, '', {Time.Now}, 0) ON CONFLICT DO NOTHING
                    """);
                if (made == 1) return await Enter(work, id, usable: true);
                if (await work.First($"SELECT id FROM accounts WHERE email = {email}", row => row.Text(0)) is not null) return null;
            }
        });
    }

    /// <summary>Null if the address is unknown or the password wrong. Wait for one of the <see cref="Turns"/> before.</summary>
    public async Task<LoginResponse?> LogIn(string email, string password)
    {
        var account = await database.Read(work => work.First(
            $"SELECT id, password FROM accounts WHERE email = {email}", row => new { Id = row.Text(0), Password = row.Text(1) }));
        if (!Secrets.IsPassword(account?.Password, password)) return null;
        return await database.Do(async work =>
            // The password may have changed during the check, which takes a while.
            await work.Run($"UPDATE accounts SET password = password WHERE id = {account!.Id} AND password = {account.Password}") == 1
                ? await Enter(work, account.Id, usable: true)
                : null);
    }

    /// <summary>Creates a login that becomes usable when the email with this code is opened. Null for an unknown address.</summary>
    public Task<(LoginResponse Login, string Code)?> Await(string email, string machine) => database.Do<(LoginResponse, string)?>(async work =>
    {
        if (await work.First($"SELECT id FROM accounts WHERE email = {email}", row => row.Text(0)) is not { } id) return null;
        var login = await Enter(work, id, usable: false);
        var code = await Letter(work, id, email, Secrets.Hash(login.accessToken), machine);
        // Logins whose email was never opened. Anybody can ask for them, so they must not add up.
        await work.Run($"DELETE FROM tokens WHERE account = {id} AND usable = 0 AND hash NOT IN (SELECT token FROM letters WHERE account = {id})");
        return (login, code);
    });

    public Task<LoginResponse?> Status(Caller caller) => database.Read(work => Status(work, caller.Account, caller.Token));

    /// <summary>Creates the code for an email that verifies the address.</summary>
    public Task<string> Letter(string account, string email, string machine) => database.Do(work => Letter(work, account, email, token: "", machine));

    public Task<OpenedLetter?> Find(string code) => database.Read(work => Find(work, code));

    /// <summary>
    /// Follows the link of an email, which proves that the player owns the address. Null if the link is too old or already used. With a
    /// password, wait for one of the <see cref="Turns"/> before.
    /// </summary>
    public async Task<OpenedLetter?> Open(string code, string? newPassword)
    {
        // Check the email first, because hashing the password takes a while.
        if (await Find(code) is not { } found || found.Token.Length > 0 != newPassword is not null) return null;
        var hash = newPassword is null ? null : Secrets.HashPassword(newPassword);
        var opened = await database.Do(async work =>
        {
            if (await Find(work, code) is not { } letter) return null;
            // Update the account first: its address may change, or another email be opened, at the same moment.
            if (await work.Run($"UPDATE accounts SET verified = 1 WHERE id = {letter.Account} AND email = {letter.Email}") == 0) return null;
            if (await work.Run($"DELETE FROM letters WHERE hash = {Secrets.Hash(code)}") == 0) return null;
            if (hash is null) return letter;
            // Log out everybody else, and cancel waiting logins, because others may have known the old password.
            await work.Run($"UPDATE accounts SET password = {hash} WHERE id = {letter.Account}");
            var owner = letter.LetsIn ? letter.Token : "";
            await work.Run($"DELETE FROM tokens WHERE account = {letter.Account} AND hash <> {owner}");
            await work.Run($"DELETE FROM letters WHERE account = {letter.Account}");
            await work.Run($"UPDATE tokens SET usable = 1 WHERE hash = {owner}");
            return letter;
        });
        if (opened is not null) await attempts.Forgive("letter", opened.Email, opened.Machine);
        return opened;
    }

    /// <summary>
    /// False if the address is taken. Null if the account's current address is verified: otherwise, a thief could take over the account
    /// with another address.
    /// </summary>
    public Task<bool?> ChangeEmail(Caller caller, string email) => fair.Do(caller, async work =>
    {
        if (await work.First($"SELECT id FROM accounts WHERE email = {email} AND id <> {caller.Account}", row => row.Text(0)) is not null) return false;
        return await work.Run($"UPDATE accounts SET email = {email} WHERE id = {caller.Account} AND verified = 0") == 1 ? true : (bool?)null;
    });

    /// <summary>False if the name is taken, null if it isn't valid.</summary>
    public Task<bool?> ChangeName(Caller caller, string text) => fair.Do(caller, async work =>
    {
        if (Name(text) is not { } name) return (bool?)null;
        if (await work.First($"SELECT id FROM accounts WHERE name_key = {Key(name)} AND id <> {caller.Account}", row => row.Text(0)) is not null) return false;
        await work.Run($"UPDATE accounts SET name = {name}, name_key = {Key(name)} WHERE id = {caller.Account}");
        return true;
    });

    public Task Delete(Caller caller) => fair.Do(caller, work => work.Run($"DELETE FROM accounts WHERE id = {caller.Account}"));

    /// <summary>The form of a name for searches and for checking whether it is taken.</summary>
    public static string Key(string name) => name.Trim().ToLowerInvariant();

    private static string? Name(string text)
    {
        var name = text.Trim();
        return name.Length is > 0 and <= LongestName && !name.Any(char.IsControl) ? name : null;
    }

    // Only for the account's current address: a mistyped or former one belongs to somebody else, who could take over the account.
    private static Task<OpenedLetter?> Find(Work work, string code) => work.First(
        $"""
        SELECT account, letters.email, token, machine,
        (SELECT COUNT(*) FROM letters AS others WHERE others.account = letters.account AND others.token <> '' AND others.until > {Time.Now})
        FROM letters, accounts WHERE hash = {Secrets.Hash(code)} AND until > {Time.Now} AND id = account AND accounts.email = letters.email
        """,
        row => new OpenedLetter(row.Text(0), row.Text(1), row.Text(2), row.Text(3), row.Number(4)));

    private static async Task<string> Letter(Work work, string account, string email, string token, string machine)
    {
        var code = Secrets.New();
        await work.Run($"DELETE FROM letters WHERE until < {Time.Now}");
        await work.Run(
            $"""
            INSERT INTO letters (hash, account, email, token, until, machine)
            VALUES ({Secrets.Hash(code)}, {account}, {email}, {token}, {Time.Now + (long)LetterLasts.TotalMilliseconds}, {machine})
            """);
        return code;
    }

    private static async Task<LoginResponse> Enter(Work work, string account, bool usable)
    {
        var token = Secrets.New();
        var now = Time.Now;
        // Logins that wait for an email don't count, because anybody can ask for them.
        // A time in the future is from when the clock was ahead. Such logins would otherwise outlast all new ones.
        var deleted = !usable ? [] : await work.All(
            $"""
            DELETE FROM tokens WHERE hash IN (SELECT hash FROM tokens WHERE account = {account} AND usable = 1
            ORDER BY CASE WHEN synced BETWEEN since AND {now} THEN synced WHEN since <= {now} THEN since ELSE 0 END DESC LIMIT {int.MaxValue} OFFSET {MostLogins - 1}) RETURNING wrote
            """,
            row => row.Number(0));
        // The others may not know yet what a deleted login wrote, so the new one takes its place.
        var wrote = deleted.DefaultIfEmpty().Max();
        await work.Run(
            $"""
            INSERT INTO tokens (hash, account, usable, synced, knows, wrote, days, since)
            VALUES ({Secrets.Hash(token)}, {account}, {usable}, 0, 0, {wrote}, '[]', {now})
            """);
        return (await Status(work, account, token))!;
    }

    private static Task<LoginResponse?> Status(Work work, string account, string token) => work.First(
        $"SELECT email, name, verified, usable FROM accounts, tokens WHERE id = account AND id = {account} AND hash = {Secrets.Hash(token)}",
        // Until the email is opened, this may be anybody, so reveal nothing.
        row => row.Flag(3)
            ? new LoginResponse(token, row.Text(0), row.Text(1), row.Flag(2) ? "verified" : "unverified", account, row.Flag(2))
            : new LoginResponse(token, "", "", "waiting", "", false));
}
