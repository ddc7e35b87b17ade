using Quenta.Server.Progress;

namespace Quenta.Server.Friends;

/// <summary>Data about other players. The names are part of the protocol.</summary>
public sealed record Social
{
    public List<SocialUser> users { get; init; } = [];

    public IAsyncEnumerable<Relationship> relationships { get; init; } = AsyncEnumerable.Empty<Relationship>();

    public List<UserLevel> userLevels { get; init; } = [];

    public IAsyncEnumerable<UserDays> userDailyProgress { get; init; } = AsyncEnumerable.Empty<UserDays>();
}

/// <param name="id">The id of the account.</param>
/// <param name="activityTime">The time when the account was created.</param>
/// <param name="moreFollowers">The number of followers beyond those that are listed.</param>
public sealed record SocialUser(string id, string userName, string activityTime, int moreFollowers);

public sealed record Relationship(string accountId, string otherId, string state, string otherState);

public sealed record UserDays(string accountId, IReadOnlyList<DaySteps> dailyProgress);

public sealed record Thing(string id, string type);

public sealed record Notification(Thing actor, Thing action, Thing subject, string createdTime);
