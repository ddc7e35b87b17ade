using Quenta.Server.Progress;

namespace Quenta.Server.Friends;

/// <summary>What programs are told of other players. The names are those of the protocol.</summary>
public sealed record Social
{
    public List<SocialUser> users { get; init; } = [];

    public List<Relationship> relationships { get; init; } = [];

    public List<UserLevel> userLevels { get; init; } = [];

    public List<UserDays> userDailyProgress { get; init; } = [];
}

/// <param name="id">That of the account.</param>
/// <param name="userName">The player's name.</param>
/// <param name="activityTime">When the account was made.</param>
/// <param name="moreFollowers">So many follow him besides those that are named.</param>
public sealed record SocialUser(string id, string userName, string activityTime, int moreFollowers);

public sealed record Relationship(string accountId, string otherId, string state, string otherState);

public sealed record UserDays(string accountId, IReadOnlyList<DaySteps> dailyProgress);

public sealed record Thing(string id, string type);

public sealed record Notification(Thing actor, Thing action, Thing subject, string createdTime);
