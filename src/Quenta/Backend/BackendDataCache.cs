using System.Text.Json.Serialization;

namespace Quenta.Backend;

/// <summary>The known data of the player's friends and their activity. The field names are part of the stored format.</summary>
public sealed class BackendDataCache
{
    public UserInfo myUserInfo = new();

    /// <summary>All known players, in the stored format. While the program runs, use <see cref="userInfoMap"/>.</summary>
    public List<UserInfo> userInfos = [];

    public bool hasLoadedRelationships;

    /// <summary>The time of the newest notification that the player has seen.</summary>
    public string seenNotificationTimeStamp = "";

    /// <summary>The newest first.</summary>
    public List<APINotification> notifications = [];

    /// <summary>The time of the newest progress that the player has seen, by friend.</summary>
    public List<UserTimeStamp> seenUserTimestamps = [];

    [JsonIgnore]
    public Dictionary<string, UserInfo> userInfoMap = [];

    /// <summary>Updates the lookup table after loading.</summary>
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
