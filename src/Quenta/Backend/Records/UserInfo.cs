using System.Text.Json.Serialization;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>A player as shown to others: level, daily progress, and relationships.</summary>
public sealed class UserInfo
{
    /// <summary>The player's own id until the server has sent the real one.</summary>
    public const string Me = "me";

    public string id = "";
    public string userName = "";

    /// <summary>The time of the latest progress. Times are strings that are only compared, never parsed.</summary>
    public string activityTime = "";

    public UserLevel userLevel = new();
    public List<string> followers = [];

    /// <summary>The number of followers that aren't in the list: the server sends only the latest ones.</summary>
    public int moreFollowers;
    public List<string> following = [];
    public List<string> blocked = [];
    public string seenUntilTimestamp = "";

    /// <summary>The newest day first.</summary>
    public List<DailyProgressList> progress = [];

    [JsonIgnore]
    public bool isMe => id == Me || (id.Length > 0 && id == GameInfo.loginInfo?.accountId);

    /// <summary>Sets the daily progress. The first day has the time of the latest progress.</summary>
    public void SetProgress(List<DailyProgressList> days)
    {
        progress = days.FindAll(day => day.dt.IsReal);
        if (progress is [{ latestTimeStamp.Length: > 0 } latest, ..]) activityTime = latest.latestTimeStamp;
    }
}
