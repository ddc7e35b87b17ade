/*
 * Serves the pages behind emailed links and invitations. For an emailed link, the GET only looks
 * the code up and shows a form, and the POST from that form hands the code to AccountBook.Open.
 * Texts come from Words and the HTML from Pages.
 */
using Quenta.Server.Accounts;
using Quenta.Server.Friends;

namespace Quenta.Server.Letters;

/// <summary>The pages for the links in emails and invitations.</summary>
internal static class PageRoutes
{
    public const string Verify = "/verify";

    public static void MapPages(this IEndpointRouteBuilder browsers)
    {
        // The order of the cases matters: a letter with a token gets the password form, and the
        // last case takes the rest, which only confirm an address.
        browsers.MapGet(Verify, async (string code, string? hl, AccountBook book) => await book.Find(code) switch
        {
            null => Pages.Says(Words.In(hl).TooOld, StatusCodes.Status404NotFound),
            { Token.Length: > 0 } letter => Pages.Reset(Words.In(hl), code, letter.LetsIn),
            var letter => Pages.Verify(Words.In(hl), letter.Email, code),
        });
        browsers.MapPost(Verify, async (HttpRequest request, string? hl, AccountBook book, Turns turns) =>
        {
            // ReadFormAsync throws an InvalidOperationException for other content types, which the
            // catch below doesn't cover.
            if (!request.HasFormContentType) return Results.BadRequest();
            IFormCollection form;
            try
            {
                form = await request.ReadFormAsync();
            }
            // Otherwise, strangers could fill the log with their faulty forms.
            catch (Exception fault) when (fault is InvalidDataException or IOException)
            {
                return Results.BadRequest();
            }
            var password = form["password"].FirstOrDefault();
            // The form that confirms an address has no password field, so null passes here.
            if (password is not null && !AccountBook.IsPassword(password)) return Pages.Says(Words.In(hl).PasswordHint, StatusCodes.Status400BadRequest);
            var code = form["code"].ToString();
            // Guessed codes don't have to wait.
            if (await book.Find(code) is not { } found) return Pages.Says(Words.In(hl).TooOld, StatusCodes.Status404NotFound);
            // Without a password no turn is taken: turn stays null, and the check below doesn't
            // match null.
            using var turn = password is null ? null : await turns.Take(found.Email, Internet.Machine(request.HttpContext), request.HttpContext.RequestAborted);
            if (turn is { IsAcquired: false }) return Results.StatusCode(StatusCodes.Status503ServiceUnavailable);
            // Open can still return null after Find succeeded, and the answer is then the same as
            // for an unknown code.
            return await book.Open(code, password) switch
            {
                null => Pages.Says(Words.In(hl).TooOld, StatusCodes.Status404NotFound),
                { Token.Length: > 0, LetsIn: false } => Pages.Says(Words.In(hl).Saved),
                _ => Pages.Says(Words.In(hl).Done),
            };
        });
        browsers.MapGet("/create-account", async (string invite, HttpRequest request, FriendBook book) =>
        {
            // Only the first language of the header counts, without its region: "sv-SE,en" gives
            // "sv". Without the header this is null, which gives English.
            var words = Words.In(request.GetTypedHeaders().AcceptLanguage.FirstOrDefault()?.Value.Value?.Split('-')[0]);
            return await book.NameOfInviter(invite) is { } name
                ? Pages.Says(words.Invitation.Replace("{0}", name))
                : Pages.Says(words.TooOld, StatusCodes.Status404NotFound);
        });
    }
}
