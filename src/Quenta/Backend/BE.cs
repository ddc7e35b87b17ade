using Quenta.CourseMap;
using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Backend;

/// <summary>
/// The latest known data of the player's friends and their activity, so that it shows at once and without a network. It is read on
/// first use and saved after every change.
/// </summary>
public static class BE
{
    private const string Key = "BackendDataCache";
    private const string NothingSeen = "2000-01-01T00:00:00";

    private static string _cachedFor = "";

    /// <summary>Null until it is needed, and after another player has logged in.</summary>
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
        // If the text is damaged, start empty: the server sends everything again.
        backendDataCache = WireJson.Read<BackendDataCache>(Device.Settings.GetString(Key, "{}")) ?? new BackendDataCache();
        if (backendDataCache.myUserInfo.id.Length == 0) backendDataCache.myUserInfo = NewMe();
        backendDataCache.Index();
    }

    /// <summary>Reads the data, and updates the player's own level and name, which may have changed on another machine.</summary>
    public static void LoadBackendDataCache()
    {
        var me = GetMe();
        me.userLevel = VadPlayerPrefs.GetUserStarLevel();
        if (GameInfo.loginInfo is { userName.Length: > 0 } login) me.userName = login.userName;
    }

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

    /// <summary>The latest data of a player: the server's answers create new records.</summary>
    public static UserInfo Latest(UserInfo user) => user.isMe ? GetMe() : GetUserById(user.id) ?? user;

    /// <summary>The known players with these ids, in the same order.</summary>
    public static List<UserInfo> GetUsersByIds(IEnumerable<string> ids) => [.. ids.Select(GetUserById).OfType<UserInfo>()];

    /// <summary>The players that this player follows, the latest active first.</summary>
    public static List<UserInfo> GetFollowing() => GetUsersByIds(GetMe().following);

    public static void SetUserInfo(UserInfo user)
    {
        var me = GetMe();
        Cache.userInfoMap[user.id] = !user.isMe
            ? user
            : new UserInfo { id = user.id, userName = me.userName, followers = me.followers, moreFollowers = me.moreFollowers, following = me.following, blocked = me.blocked, progress = me.progress };
        SaveBackendDataCache();
    }

    /// <summary>Stores the server's data on the player and all friends; other players are removed.</summary>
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

    /// <summary>The very first notifications don't count as new.</summary>
    public static void SetNotifications(List<APINotification> notifications)
    {
        var areFirst = Cache.notifications.Count == 0;
        Cache.notifications = notifications;
        if (areFirst) SetHasSeenLatestNotification();
        else SaveBackendDataCache();
    }

    /// <summary>Players who aren't logged in see one notification, which invites them to log in.</summary>
    public static bool HasSeenLatestNotification() => GetNotifications() is [var latest, ..]
        ? latest.createdTime == Cache.seenNotificationTimeStamp
        : GameInfo.isLoggedIn || Cache.seenNotificationTimeStamp.Length > 0;

    public static void SetHasSeenLatestNotification()
    {
        Cache.seenNotificationTimeStamp = GetNotifications() is [var latest, ..] ? latest.createdTime : NothingSeen;
        SaveBackendDataCache();
    }

    /// <summary>For a player whose progress was never opened, nothing counts as new.</summary>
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

    /// <summary>There is a new follower, or the most recently active friend has made new progress.</summary>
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

    // Times are compared as strings; unknown players come last.
    private static void SortFollowing()
    {
        var me = GetMe();
        me.following = [.. me.following
            .OrderBy(id => GetUserById(id) is null)
            .ThenByDescending(id => GetUserById(id)?.activityTime, StringComparer.Ordinal)];
    }
}
