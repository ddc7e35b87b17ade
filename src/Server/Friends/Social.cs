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

public sealed record SocialUser(string id, string userName, string activityTime);

public sealed record Relationship(string accountId, string otherId, string state, string otherState);

public sealed record UserDays(string accountId, IReadOnlyList<DaySteps> dailyProgress);

public sealed record Thing(string id, string type);

public sealed record Notification(Thing actor, Thing action, Thing subject, string createdTime);
