/*
 * Binds the friend requests to FriendBook. Every handler gets the caller and the book as
 * parameters, makes one call and only shapes its result into an answer.
 */
using Quenta.Server.Accounts;

namespace Quenta.Server.Friends;

/// <summary>Requests about friends.</summary>
internal static class FriendRoutes
{
    public static void MapFriends(this IEndpointRouteBuilder players)
    {
        players.MapGet("/relationships.getRelationships", (Caller caller, FriendBook book, CancellationToken stop) => book.Relationships(caller, stop));
        // Relate has three outcomes, so its bool is nullable: true becomes 200, false 404 and null
        // 409.
        players.MapPost("/relationships.setRelationship", async (Wanted wanted, Caller caller, FriendBook book) =>
            await book.Relate(caller, wanted.otherId, wanted.state) switch { true => Results.Ok(), false => Results.NotFound(), null => Results.Conflict() });
        players.MapGet("/notifications.getNotifications", async (Caller caller, FriendBook book) => new { notifications = await book.Notifications(caller) });
        players.MapGet("/users.searchUser", (string user_name, Caller caller, FriendBook book, CancellationToken stop) => book.Search(caller, user_name, stop));
        players.MapGet("/invites.createInvite", async (Caller caller, FriendBook book) => new { invite = new { identifier = await book.Invite(caller) } });
    }

    /// <summary>
    /// Read from the JSON body, so renaming a property would break the programs that send it.
    /// </summary>
    private sealed record Wanted(string otherId, string state);
}
