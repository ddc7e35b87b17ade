/*
 * Identifies the sender of a request from its Authorization header. Login hashes the token, looks
 * the hash up in the tokens table and turns the row into claims. Caller.BindAsync then builds a
 * Caller from these claims, so authentication has to run first; without an account claim, it gives
 * null.
 */
using System.Security.Claims;
using System.Text.Encodings.Web;
using Microsoft.AspNetCore.Authentication;
using Microsoft.Extensions.Options;
using Quenta.Server.Data;

namespace Quenta.Server.Accounts;

/// <summary>The sender of a request. The header "Authorization: TOKEN ..." identifies the login.</summary>
public sealed record Caller(string Account, string Token)
{
    /// <summary>The internet address of the sender.</summary>
    public string Machine { get; init; } = "";

    /// <summary>
    /// Computed once by the constructor, so a copy made with another Token would keep the old hash.
    /// </summary>
    public string TokenHash { get; } = Secrets.Hash(Token);

    public static ValueTask<Caller?> BindAsync(HttpContext context) => new(
        context.User.FindFirstValue(Login.Account) is { } account ? new Caller(account, context.User.FindFirstValue(Login.Token)!) { Machine = Internet.Machine(context) } : null);
}

public sealed class Login(IOptionsMonitor<AuthenticationSchemeOptions> options, ILoggerFactory log, Database database)
    : AuthenticationHandler<AuthenticationSchemeOptions>(options, log, UrlEncoder.Default)
{
    public const string Name = "TOKEN";
    public const string Account = "account";
    public const string Token = "token";

    /// <summary>Missing while a login waits for an email to be opened. Until then, it can only ask whether that has happened.</summary>
    public const string Usable = "usable";

    protected override async Task<AuthenticateResult> HandleAuthenticateAsync()
    {
        var header = Request.Headers.Authorization.ToString();
        // No failure, just an anonymous request. The scheme's name is compared with its case, and
        // one space must follow.
        if (!header.StartsWith(Name + " ", StringComparison.Ordinal)) return AuthenticateResult.NoResult();
        var token = header[(Name.Length + 1)..];
        var hash = Secrets.Hash(token);
        // Null only if there is no such row. A row whose usable is 0 still authenticates, but
        // without the Usable claim.
        var claims = await database.Read(work => work.First(
            $"SELECT account, usable FROM tokens WHERE hash = {hash}",
            row => new List<Claim>([new Claim(Account, row.Text(0)), new Claim(Token, token), .. row.Flag(1) ? [new Claim(Usable, "")] : Array.Empty<Claim>()])));
        return claims is null
            ? AuthenticateResult.Fail("Unknown token")
            : AuthenticateResult.Success(new AuthenticationTicket(new ClaimsPrincipal(new ClaimsIdentity(claims, Name)), Name));
    }
}
