using System.Text.Json.Serialization;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>The XP and playing time of a day, as stored in the player's account.</summary>
public sealed class APIDailyStats
{
    public VadDate dt = new();
    public bool isVg;
    public int xp;
    public float tm;

    /// <summary>This machine's share of the day.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public List<APIPart>? parts;

    public DailyStats ToDailyStats() => new() { dt = dt, xp = xp, tm = tm, updated = false };
}

/// <summary>One machine's share of a day.</summary>
public sealed class APIPart
{
    public string machine = "";
    public int xp;
    public float tm;
}
