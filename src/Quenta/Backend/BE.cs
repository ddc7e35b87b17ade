using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Backend;

/// <summary>
/// The player's friends and their activity as last heard of, so that they can be shown at once and without a network. It
/// is read when it is first needed, and stored after every change.
/// </summary>
public static class BE
{
    private const string Key = "BackendDataCache";
    private const string NothingSeen = "2000-01-01T00:00:00";

    private static string _cachedFor = "";

    /// <summary>None until it is needed, and none of it for another player.</summary>
    public static BackendDataCache? backendDataCache
    {
        get => _cachedFor == BackendClient.accessToken ? field : null;
        set => (field, _cachedFor) = (value, BackendClient.accessToken);
    }

    private static BackendDataCache Cache
    {
        get
        {
            LoadBackendDataCacheIfNull();
            return backendDataCache!;
        }
    }

    public static void LoadBackendDataCacheIfNull()
    {
        if (backendDataCache is not null) return;
        // Damaged text is worth no more than none: the server tells everything again.
        backendDataCache = WireJson.Read<BackendDataCache>(Device.Settings.GetString(Key, "{}")) ?? new BackendDataCache();
        if (backendDataCache.myUserInfo.id.Length == 0) backendDataCache.myUserInfo = NewMe();
        backendDataCache.Index();
    }

    /// <summary>Reads it, and finds out how far the player himself has come.</summary>
    public static void LoadBackendDataCache() => Cache.myUserInfo.userLevel = VadPlayerPrefs.GetUserStarLevel(false);

    public static void SaveBackendDataCache()
    {
        if (backendDataCache is not { } cache) return;
        cache.userInfos = [.. cache.userInfoMap.Values];
        Device.Settings.SetString(Key, WireJson.Write(cache));
    }

    public static void ClearCache()
    {
        backendDataCache = new BackendDataCache { myUserInfo = NewMe() };
        SaveBackendDataCache();
        backendDataCache = null;
    }

    public static UserInfo GetMe() => Cache.myUserInfo;

    public static UserInfo? GetUserById(string id) => Cache.userInfoMap.GetValueOrDefault(id);

    /// <summary>A player as he is known now: what the server tells comes as a new record.</summary>
    public static UserInfo Latest(UserInfo user) => user.isMe ? GetMe() : GetUserById(user.id) ?? user;

    /// <summary>Those of them that are known, in the same order.</summary>
    public static List<UserInfo> GetUsersByIds(IEnumerable<string> ids) => [.. ids.Select(GetUserById).OfType<UserInfo>()];

    /// <summary>Whom the player follows, the latest active first.</summary>
    public static List<UserInfo> GetFollowing() => GetUsersByIds(GetMe().following);

    public static void SetUserInfo(UserInfo user)
    {
        var me = GetMe();
        Cache.userInfoMap[user.id] = !user.isMe
            ? user
            : new UserInfo { id = user.id, userName = me.userName, followers = me.followers, moreFollowers = me.moreFollowers, following = me.following, blocked = me.blocked, progress = me.progress };
        SaveBackendDataCache();
    }

    /// <summary>Takes over what the server says of the player and all his friends; others are forgotten.</summary>
    public static void ResetUserInfos(List<UserInfo> users)
    {
        Cache.myUserInfo = users.Find(user => user.isMe) ?? Cache.myUserInfo;
        Cache.userInfos = users;
        Cache.Index();
        SortFollowing();
        SaveBackendDataCache();
    }

    public static void Follow(string id) => Change(GetMe().following, id, isIn: true);

    public static void UnFollow(string id) => Change(GetMe().following, id, isIn: false);

    public static void Block(string id) => Change(GetMe().blocked, id, isIn: true);

    public static void UnBlock(string id) => Change(GetMe().blocked, id, isIn: false);

    public static bool HasLoadedRelationships() => Cache.hasLoadedRelationships;

    public static void SetHasLoadedRelationships()
    {
        Cache.hasLoadedRelationships = true;
        SaveBackendDataCache();
    }

    public static List<APINotification> GetNotifications() => Cache.notifications;

    /// <summary>The first notifications ever are nothing new.</summary>
    public static void SetNotifications(List<APINotification> notifications)
    {
        var areFirst = Cache.notifications.Count == 0;
        Cache.notifications = notifications;
        if (areFirst) SetHasSeenLatestNotification();
        else SaveBackendDataCache();
    }

    /// <summary>Who isn't logged in has one notification, which says that he could.</summary>
    public static bool HasSeenLatestNotification() => GetNotifications() is [var latest, ..]
        ? latest.createdTime == Cache.seenNotificationTimeStamp
        : GameInfo.isLoggedIn || Cache.seenNotificationTimeStamp.Length > 0;

    public static void SetHasSeenLatestNotification()
    {
        Cache.seenNotificationTimeStamp = GetNotifications() is [var latest, ..] ? latest.createdTime : NothingSeen;
        SaveBackendDataCache();
    }

    /// <summary>Nothing is new of a player whose progress was never looked at.</summary>
    public static bool HasSeenLatestUserProgress(string id) =>
        GetUserById(id) is not { isMe: false } user || SeenOf(id) is not { } seen || seen.timestamp == user.activityTime;

    public static void SetHasSeenLatestUserProgress(string id)
    {
        if (GetUserById(id) is not { } user) return;
        var seen = SeenOf(id);
        if (seen is null) Cache.seenUserTimestamps.Add(seen = new UserTimeStamp { accountId = id });
        seen.timestamp = user.activityTime;
        SaveBackendDataCache();
    }

    /// <summary>Somebody began to follow the player, or the friend who was active last has done something new.</summary>
    public static bool HasUnseenContent() =>
        !HasSeenLatestNotification() || (GetFollowing() is [var latest, ..] && !HasSeenLatestUserProgress(latest.id));

    private static UserInfo NewMe() => new() { id = UserInfo.Me, userName = "Me" };

    private static UserTimeStamp? SeenOf(string id) => Cache.seenUserTimestamps.FindLast(seen => seen.accountId == id);

    private static void Change(List<string> ids, string id, bool isIn)
    {
        ids.RemoveAll(other => other == id);
        if (isIn) ids.Add(id);
        SortFollowing();
        SaveBackendDataCache();
    }

    // Times are compared as texts; who isn't known stands last.
    private static void SortFollowing()
    {
        var me = GetMe();
        me.following = [.. me.following
            .OrderBy(id => GetUserById(id) is null)
            .ThenByDescending(id => GetUserById(id)?.activityTime, StringComparer.Ordinal)];
    }
}
