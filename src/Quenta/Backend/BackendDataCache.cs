using System.Text.Json.Serialization;

namespace Quenta.Backend;

/// <summary>What is known of the player's friends and their activity. Field names are the stored format.</summary>
public sealed class BackendDataCache
{
    public UserInfo myUserInfo = new();

    /// <summary>Every player met so far, as stored. While the program runs, <see cref="userInfoMap"/> has them.</summary>
    public List<UserInfo> userInfos = [];

    public bool hasLoadedRelationships;

    /// <summary>When the newest notification came that the player has seen.</summary>
    public string seenNotificationTimeStamp = "";

    /// <summary>The newest first.</summary>
    public List<APINotification> notifications = [];

    /// <summary>Up to when the player has seen what others did.</summary>
    public List<UserTimeStamp> seenUserTimestamps = [];

    [JsonIgnore]
    public Dictionary<string, UserInfo> userInfoMap = [];

    /// <summary>Makes the look-ups fit what was loaded.</summary>
    public void Index()
    {
        userInfoMap.Clear();
        foreach (var user in userInfos) userInfoMap[user.id] = user;
    }
}

public sealed class UserTimeStamp
{
    public string accountId = "";
    public string timestamp = "";
}
