using Quenta.Server.Accounts;
using Quenta.Server.Friends;

namespace Quenta.Server.Letters;

/// <summary>The pages for the links in emails and invitations.</summary>
internal static class PageRoutes
{
    public const string Verify = "/verify";

    public static void MapPages(this IEndpointRouteBuilder browsers)
    {
        browsers.MapGet(Verify, async (string code, string? hl, AccountBook book) => await book.Find(code) switch
        {
            null => Pages.Says(Words.In(hl).TooOld, StatusCodes.Status404NotFound),
            { Token.Length: > 0 } letter => Pages.Reset(Words.In(hl), code, letter.LetsIn),
            var letter => Pages.Verify(Words.In(hl), letter.Email, code),
        });
        browsers.MapPost(Verify, async (HttpRequest request, string? hl, AccountBook book) =>
        {
            if (!request.HasFormContentType) return Results.BadRequest();
            var form = await request.ReadFormAsync();
            var password = form["password"].FirstOrDefault();
            if (password is not null && !AccountBook.IsPassword(password)) return Pages.Says(Words.In(hl).PasswordHint, StatusCodes.Status400BadRequest);
            return await book.Open(form["code"].ToString(), password) switch
            {
                null => Pages.Says(Words.In(hl).TooOld, StatusCodes.Status404NotFound),
                { Token.Length: > 0, LetsIn: false } => Pages.Says(Words.In(hl).Saved),
                _ => Pages.Says(Words.In(hl).Done),
            };
        });
        browsers.MapGet("/create-account", async (string invite, HttpRequest request, FriendBook book) =>
        {
            var words = Words.In(request.GetTypedHeaders().AcceptLanguage.FirstOrDefault()?.Value.Value?.Split('-')[0]);
            return await book.NameOfInviter(invite) is { } name
                ? Pages.Says(words.Invitation.Replace("{0}", name))
                : Pages.Says(words.TooOld, StatusCodes.Status404NotFound);
        });
    }
}
