/*
 * Holds one answer of the server as flat lists and joins them into one UserInfo per player. The
 * lists refer to players by id, so users alone decides who appears, and rows about anyone else are
 * dropped. The synchronization passes the relationships answer through toUserInfos first, and then
 * keeps only notifications of follows whose actor BE can find.
 */
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>The server's data on players. Each answer fills only some of these lists.</summary>
public sealed class APIResponse
{
    public List<APIUser> users = [];
    public List<APIRelationship> relationships = [];
    public List<APINotification> notifications = [];
    public List<UserLevel> userLevels = [];
    public List<APIUserDailyProgress> userDailyProgress = [];
    public List<DailyProgressList> dailyProgress = [];
    public Invite? invite;

    /// <summary>Combines all data of each player, in the order of the list of players.</summary>
    public List<UserInfo> toUserInfos()
    {
        var infos = users.ConvertAll(user => new UserInfo { id = user.id, userName = user.userName, activityTime = user.activityTime, moreFollowers = user.moreFollowers });
        var byId = new Dictionary<string, UserInfo>();
        // The indexer accepts a repeated id, where Add would throw; both entries stay in the
        // result, but only the later one gets the data below.
        foreach (var info in infos) byId[info.id] = info;

        foreach (var level in userLevels)
            if (byId.TryGetValue(level.accountId, out var info))
                info.userLevel = level;
        // SetProgress may replace the activityTime copied from the user, so it has to run after
        // the infos are built.
        foreach (var days in userDailyProgress)
            if (byId.TryGetValue(days.accountId, out var info))
                info.SetProgress(days.dailyProgress);
        foreach (var relation in relationships)
        {
            if (!byId.TryGetValue(relation.accountId, out var info)) continue;
            // state is what accountId does to otherId, otherState the reverse. With accountId 7,
            // otherId 9, state "default" and otherState "following", 9 joins the followers of 7,
            // and player 9 gets nothing from this row.
            if (relation.state == APIRelationship.Following) info.following.Add(relation.otherId);
            else if (relation.state == APIRelationship.Blocked) info.blocked.Add(relation.otherId);
            if (relation.otherState == APIRelationship.Following) info.followers.Add(relation.otherId);
        }
        return infos;
    }
}

public sealed class APIUser
{
    public string id = "";
    public string userName = "";
    public string activityTime = "";
    public int moreFollowers;
}

/// <summary>How one player relates to another, in both directions.</summary>
public sealed class APIRelationship
{
    public const string Following = "following";
    public const string Blocked = "blocked";
    public const string Neither = "default";

    /// <summary>
    /// SetRelationshipRequest sets only otherId and state, so it sends this default.
    /// </summary>
    public string accountId = "0";
    public string otherId = "0";
    public string state = "";
    public string otherState = "";
}

public sealed class APIUserDailyProgress
{
    public string accountId = "";
    public List<DailyProgressList> dailyProgress = [];
}

public sealed class APIIdType
{
    public string id = "";
    public string type = "";
}

/// <summary>An action of another player; so far, only that somebody follows.</summary>
public sealed class APINotification
{
    public const string ACTION_TYPED_FOLLOWED = "follow";

    public APIIdType? actor;
    public APIIdType? action;
    public APIIdType? subject;

    /// <summary>Identifies the notification.</summary>
    public string createdTime = "";
}

public sealed class Invite
{
    public string identifier = "";
}
