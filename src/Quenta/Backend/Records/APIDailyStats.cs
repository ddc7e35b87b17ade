using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>One day's XP and time as the player's account keeps them.</summary>
public sealed class APIDailyStats
{
    public VadDate dt = new();
    public bool isVg;
    public int xp;
    public float tm;

    public DailyStats ToDailyStats() => new() { dt = dt, xp = xp, tm = tm, updated = false };
}
