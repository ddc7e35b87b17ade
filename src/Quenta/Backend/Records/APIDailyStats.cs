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

    /// <summary>The program sends its own machine's share, and receives those of all machines.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public List<APIPart>? parts;

    /// <param name="machine">The machine whose share is wanted.</param>
    public DailyStats ToDailyStats(string? machine)
    {
        var own = parts?.Find(part => part.machine == machine);
        return new() { dt = dt, xp = xp, tm = tm, ownXP = own?.xp ?? 0, ownTime = own?.tm ?? 0, updated = false };
    }
}

/// <summary>One machine's share of a day.</summary>
public sealed class APIPart
{
    public string machine = "";
    public int xp;
    public float tm;
}
