/*
 * Connects the HTTP requests about a player's progress with ProgressBook, which reads and stores
 * the data. The handlers receive the Caller and the books as parameters, and reads answer with
 * anonymous objects whose property names become the JSON. The three posts that send lists hand
 * them to Add and turn its result into a status through Answer.
 */
using Quenta.Server.Accounts;
using Quenta.Server.Friends;

namespace Quenta.Server.Progress;

/// <summary>Requests to read and write a player's progress.</summary>
internal static class ProgressRoutes
{
    public static void MapProgress(this IEndpointRouteBuilder players)
    {
        // The empty prefix leaves the paths unchanged. The group only carries the metadata, so
        // just the routes mapped on it are marked for large bodies.
        var large = players.MapGroup("").WithMetadata(LargeBodies.Allowed);
        players.MapGet("/accounts.getAccount", async (Caller caller, AccountBook accounts, ProgressBook book) =>
        {
            var account = (await accounts.Status(caller))!;
            var (before, now) = await book.Sync(caller);
            return new { account = new { id = caller.Account, account.userName, activityTime = now, account.verified }, prevActivity = before };
        });
        players.MapGet("/dailyStats.getDailyStats", (Caller caller, ProgressBook book) => new { dailyStats = book.DailyStats(caller) });
        large.MapPost("/dailyStats.setDailyStats", async (DailyStatsBody body, Caller caller, ProgressBook book) => Answer(await book.Add(caller, body.dailyStats)));
        players.MapGet("/annotationScores.getScores", (Caller caller, ProgressBook book) => new { annotationScores = book.AnnotationScores(caller) });
        large.MapPost("/annotationScores.setScores", async (ScoresBody body, Caller caller, ProgressBook book) => Answer(await book.Add(caller, body.annotationScores)));
        large.MapPost("/dailyProgress.setDailyProgress", async (DailyProgressBody body, Caller caller, ProgressBook book) => Answer(await book.Add(caller, body.dailyProgress)));
        // Without account_id, callers get their own days and MaySee isn't asked. With one, MaySee
        // decides, and a refusal is answered with 404.
        players.MapGet("/dailyProgress.getDailyProgress", async (string? account_id, Caller caller, ProgressBook book, FriendBook friends) =>
            account_id is null || await friends.MaySee(caller, account_id)
                ? Results.Ok(new { dailyProgress = book.Days(caller, account_id ?? caller.Account) })
                : Results.NotFound());
        players.MapPost("/userLevels.setUserLevel", (UserLevel level, Caller caller, ProgressBook book) => book.SetLevel(caller, level));
    }

    /// <summary>
    /// Add reports a refusal as false, which programs see as 413 instead of an exception.
    /// </summary>
    private static IResult Answer(bool isKept) => isKept ? Results.Ok() : Results.StatusCode(StatusCodes.Status413PayloadTooLarge);

    private sealed record DailyStatsBody
    {
        public DayStats[] dailyStats { get; init; } = [];
    }

    private sealed record ScoresBody
    {
        public Score[] annotationScores { get; init; } = [];
    }

    private sealed record DailyProgressBody
    {
        public PlayedDay[] dailyProgress { get; init; } = [];
    }
}
