using System.Text.Json.Serialization;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>One day's XP and time as the player's account keeps them.</summary>
public sealed class APIDailyStats
{
    public VadDate dt = new();
    public bool isVg;
    public int xp;
    public float tm;

    /// <summary>What this machine has played of it.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public List<APIPart>? parts;

    public DailyStats ToDailyStats() => new() { dt = dt, xp = xp, tm = tm, updated = false };
}

/// <summary>What one machine has played on a day.</summary>
public sealed class APIPart
{
    public string machine = "";
    public int xp;
    public float tm;
}
