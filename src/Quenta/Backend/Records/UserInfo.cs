using System.Text.Json.Serialization;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>A player as others see him: his level, his days, and whom he follows.</summary>
public sealed class UserInfo
{
    /// <summary>The player's own id until the server has told the real one.</summary>
    public const string Me = "me";

    public string id = "";
    public string userName = "";

    /// <summary>When he last came forward. Times are texts, which are compared and never read.</summary>
    public string activityTime = "";

    public UserLevel userLevel = new();
    public List<string> followers = [];

    /// <summary>So many follow him besides: of thousands, the server names the latest.</summary>
    public int moreFollowers;
    public List<string> following = [];
    public List<string> blocked = [];
    public string seenUntilTimestamp = "";

    /// <summary>The newest day first.</summary>
    public List<DailyProgressList> progress = [];

    [JsonIgnore]
    public bool isMe => id == Me || (id.Length > 0 && id == GameInfo.loginInfo?.accountId);

    /// <summary>Takes his days, the first of which tells when he last came forward.</summary>
    public void SetProgress(List<DailyProgressList> days)
    {
        progress = days.FindAll(day => day.dt.IsReal);
        if (progress is [{ latestTimeStamp.Length: > 0 } latest, ..]) activityTime = latest.latestTimeStamp;
    }
}
