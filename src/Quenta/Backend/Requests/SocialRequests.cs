using System.Collections;

namespace Quenta.Backend;

/// <summary>Requests the player's own data, and that of friends and followers.</summary>
public sealed class RelationshipsRequest : BackendRequest<APIResponse>
{
    public IEnumerator getRelationships() => Get($"/relationships.getRelationships?{Player}&with=users,userLevels,userDailyProgress");
}

/// <summary>Requests what others have done, such as following the player.</summary>
public sealed class NotificationsRequest : BackendRequest<APIResponse>
{
    public IEnumerator getNotifications() => Get($"/notifications.getNotifications?{Player}&until_time=2100-01-01T00:00:00");
}

/// <summary>Searches for another player by name.</summary>
public sealed class UserSearchRequest : BackendRequest<APIResponse>
{
    public IEnumerator searchUser(string userName) =>
        Get($"/users.searchUser?{Player}&user_name={BackendClient.Escape(userName)}&with=userLevels,userDailyProgress");
}

/// <summary>Follows, unfollows, blocks or unblocks another player.</summary>
public sealed class SetRelationshipRequest : BackendRequest<APIResponse>
{
    /// <summary>The player already follows as many others as the server allows.</summary>
    public bool FollowsTooMany => Status == 409;

    /// <param name="otherId">The other player.</param>
    /// <param name="state">One of the states of <see cref="APIRelationship"/>.</param>
    public IEnumerator setRelationshipState(string otherId, string state) =>
        Post($"/relationships.setRelationship?{Player}", new APIRelationship { otherId = otherId, state = state });
}

/// <summary>Requests a code for the link in an invitation.</summary>
public sealed class CreateInviteRequest : BackendRequest<APIResponse>
{
    public IEnumerator createInvite() => Get($"/invites.createInvite?{Player}");
}

/// <summary>Deletes the account on the server, but nothing on this machine.</summary>
public sealed class DeleteAccountRequest : BackendRequest<APIResponse>
{
    public IEnumerator deleteAccount() => Get($"/accounts.deleteAccount?{Player}");
}
