using System.Collections;

namespace Quenta.Backend;

/// <summary>The player, whom he follows and who follows him.</summary>
public sealed class RelationshipsRequest : BackendRequest<APIResponse>
{
    public IEnumerator getRelationships() => Get($"/relationships.getRelationships?{Player}&with=users,userLevels,userDailyProgress");
}

/// <summary>What others have done toward the player.</summary>
public sealed class NotificationsRequest : BackendRequest<APIResponse>
{
    public IEnumerator getNotifications() => Get($"/notifications.getNotifications?{Player}&until_time=2100-01-01T00:00:00");
}

/// <summary>Looks for another player by his name.</summary>
public sealed class UserSearchRequest : BackendRequest<APIResponse>
{
    public IEnumerator searchUser(string userName) =>
        Get($"/users.searchUser?{Player}&user_name={BackendClient.Escape(userName)}&with=userLevels,userDailyProgress");
}

/// <summary>Follows or blocks another player, or neither.</summary>
public sealed class SetRelationshipRequest : BackendRequest<APIResponse>
{
    /// <param name="otherId">The other player.</param>
    /// <param name="state">One of the states of <see cref="APIRelationship"/>.</param>
    public IEnumerator setRelationshipState(string otherId, string state) =>
        Post($"/relationships.setRelationship?{Player}", new APIRelationship { otherId = otherId, state = state });
}

/// <summary>A word that stands for an invitation, to be put into a link.</summary>
public sealed class CreateInviteRequest : BackendRequest<APIResponse>
{
    public IEnumerator createInvite() => Get($"/invites.createInvite?{Player}");
}

/// <summary>Deletes the account on the server, and nothing here.</summary>
public sealed class DeleteAccountRequest : BackendRequest<APIResponse>
{
    public IEnumerator deleteAccount() => Get($"/accounts.deleteAccount?{Player}");
}
