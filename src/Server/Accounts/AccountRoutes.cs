/*
 * Turns requests about accounts into calls to AccountBook, and its results into status codes.
 * Logging in, creating and resetting normalize the address, wait for a turn, count an attempt and
 * only then touch the account, so a request that gets no turn isn't counted. Requests that send an
 * email first store a code through AccountBook, then mail a link with it, which AccountBook.Open
 * later redeems.
 */
using System.Text;
using Quenta.Server.Letters;
using static Quenta.Server.Accounts.Internet;

namespace Quenta.Server.Accounts;

/// <summary>Requests to log in and to change an account.</summary>
internal static class AccountRoutes
{
    /// <summary>
    /// The players group lies inside programs, so both check the API key, but only players demands
    /// a usable login and limits simultaneous requests per account.
    /// </summary>
    public static void MapAccounts(this IEndpointRouteBuilder programs, IEndpointRouteBuilder players)
    {
        programs.MapGet("/accounts.login", LogIn);
        programs.MapPost("/accounts.createAccount", Create);
        programs.MapPost("/accounts.resetPassword", Reset);
        // Without a new password, Open accepts only codes that verify an address. The code of a
        // password reset gives 404 here and stays valid.
        programs.MapGet("/accounts.verifyToken", async (string verify_token, AccountBook book) =>
            await book.Open(verify_token, null) is not null ? Results.Ok() : Results.NotFound());
        // Not in the players group, because a login that waits for its reset email isn't usable
        // yet and must still be able to ask whether it is.
        programs.MapGet("/accounts.getStatus", (Caller caller, AccountBook book) => book.Status(caller)).RequireAuthorization();
        players.MapPost("/accounts.updateEmail", ChangeEmail);
        players.MapGet("/accounts.updateUserName", async (string user_name, Caller caller, AccountBook book) =>
            await book.ChangeName(caller, user_name) switch { true => Results.Ok(), false => Results.Conflict(), null => Results.BadRequest() });
        players.MapGet("/accounts.deleteAccount", async (Caller caller, AccountBook book) =>
        {
            await book.Delete(caller);
            return new { };
        });
    }

    private static async Task<IResult> LogIn(HttpContext context, AccountBook book, Attempts attempts, Turns turns)
    {
        if (Credentials(context.Request.Headers.Authorization.ToString()) is not var (email, password)) return Results.BadRequest();
        // The same answer as for an unknown address or a wrong password.
        if (AccountBook.Address(email) is not { } address) return Results.NotFound();
        using var turn = await turns.Take(address, Machine(context), context.RequestAborted);
        if (!turn.IsAcquired) return Results.StatusCode(StatusCodes.Status503ServiceUnavailable);
        // Count the attempt before checking it. Otherwise, many simultaneous ones would all be checked.
        if (!await attempts.Begin("login", address, Machine(context))) return Results.StatusCode(StatusCodes.Status429TooManyRequests);
        if (await book.LogIn(address, password) is not { } login) return Results.NotFound();
        await attempts.Forgive("login", address, Machine(context));
        return Results.Ok(login);
    }

    private static async Task<IResult> Create(NewAccount wanted, string? hl, HttpContext context, AccountBook book, Attempts attempts, Turns turns, Post post, ServerSettings settings)
    {
        // The name isn't checked here, because AccountBook.Create replaces an invalid one with
        // "player" and adds a number if it is taken.
        if (AccountBook.Address(wanted.email) is not { } email || !AccountBook.IsPassword(wanted.password)) return Results.BadRequest();
        if (!Post.Reaches(email)) return Results.UnprocessableEntity();
        using var turn = await turns.Take(email, Machine(context), context.RequestAborted);
        if (!turn.IsAcquired) return Results.StatusCode(StatusCodes.Status503ServiceUnavailable);
        // Shares its count with resets and changes of address. Success here doesn't take it back;
        // only opening the email does.
        if (!await attempts.Begin("letter", email, Machine(context))) return Results.StatusCode(StatusCodes.Status429TooManyRequests);
        if (await book.Create(email, wanted.userName, wanted.password) is not { } login) return Results.Unauthorized();
        // Others don't have to wait for the mail server.
        turn.Dispose();
        try
        {
            await SendVerification(login.accountId, email, hl, context, book, post, settings);
            return Results.Ok(login);
        }
        catch
        {
            // Otherwise, the next attempt would find an account that can't be verified.
            await book.Delete(new Caller(login.accountId, login.accessToken));
            throw;
        }
    }

    private static async Task<IResult> Reset(NewEmail wanted, string? hl, HttpContext context, AccountBook book, Attempts attempts, Turns turns, Post post, ServerSettings settings)
    {
        if (AccountBook.Address(wanted.email) is not { } email) return Results.NotFound();
        using var turn = await turns.Take(email, Machine(context), context.RequestAborted);
        if (!turn.IsAcquired) return Results.StatusCode(StatusCodes.Status503ServiceUnavailable);
        if (!await attempts.Begin("letter", email, Machine(context))) return Results.StatusCode(StatusCodes.Status429TooManyRequests);
        // The login returned here has the status "waiting" and reveals no name or address. It can
        // become usable only when the email is opened and a new password set.
        if (await book.Await(email, Machine(context)) is not var (login, code)) return Results.NotFound();
        turn.Dispose();
        await post.Send(email, Words.In(hl).ResetSubject, $"{Words.In(hl).ResetText}\n{Link(settings, code, hl)}");
        return Results.Ok(login);
    }

    private static async Task<IResult> ChangeEmail(NewEmail wanted, string? hl, Caller caller, HttpContext context, AccountBook book, Attempts attempts, Post post, ServerSettings settings)
    {
        if (AccountBook.Address(wanted.email) is not { } email) return Results.BadRequest();
        if (!Post.Reaches(email)) return Results.UnprocessableEntity();
        if (!await attempts.Begin("letter", email, Machine(context))) return Results.StatusCode(StatusCodes.Status429TooManyRequests);
        // Null means that the current address is already verified, which gives 403; false means
        // that another account has the new one, which gives 409.
        if (await book.ChangeEmail(caller, email) is not { } isFree) return Results.StatusCode(StatusCodes.Status403Forbidden);
        if (!isFree) return Results.Conflict();
        // The address must be stored before, because a code only counts while its address is the
        // account's current one. If sending fails, the player can repeat the request with the same
        // address.
        await SendVerification(caller.Account, email, hl, context, book, post, settings);
        return Results.Ok();
    }

    private static async Task SendVerification(string account, string email, string? hl, HttpContext context, AccountBook book, Post post, ServerSettings settings)
    {
        // The database keeps only the code's hash, so this is the one moment when the link can be
        // written.
        var code = await book.Letter(account, email, Machine(context));
        await post.Send(email, Words.In(hl).VerifySubject, $"{Words.In(hl).VerifyText}\n{Link(settings, code, hl)}");
    }

    /// <summary>
    /// The language comes from the client, so it is escaped: "de&amp;x=1" becomes "de%26x%3D1" and
    /// can't add a parameter.
    /// </summary>
    private static string Link(ServerSettings settings, string code, string? hl) =>
        $"{settings.PublicUrl}{PageRoutes.Verify}?code={code}&hl={Uri.EscapeDataString(hl ?? "en")}";

    /// <summary>Reads "BASIC " and the Base64 form of address, colon and password.</summary>
    private static (string Email, string Password)? Credentials(string header)
    {
        const string Basic = "BASIC ";
        // Base64 never decodes to more bytes than it has characters, so the header's length is
        // enough.
        var bytes = new byte[header.Length];
        if (!header.StartsWith(Basic, StringComparison.OrdinalIgnoreCase)
            || !Convert.TryFromBase64String(header[Basic.Length..], bytes, out var length)) return null;
        var text = Encoding.UTF8.GetString(bytes, 0, length);
        // Splits at the first colon, so a password may contain others: "a:b:c" gives "a" and
        // "b:c". An empty address gives null.
        return text.IndexOf(':') is var colon and > 0 ? (text[..colon], text[(colon + 1)..]) : null;
    }

    /// <summary>
    /// The default lets a program omit userName, while a missing email or password is refused when
    /// the JSON is read. Field names must match exactly, including case.
    /// </summary>
    private sealed record NewAccount(string email, string password, string userName = "");

    private sealed record NewEmail(string email);
}
