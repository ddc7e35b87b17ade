namespace Quenta.Foundation;

/// <summary>How much was played on one day.</summary>
public sealed class DailyStats
{
    public VadDate dt = VadDate.Now();
    public int xp;

    /// <summary>Seconds played.</summary>
    public float tm;

    /// <summary>Changed since it was last sent to the player's account.</summary>
    public bool updated = true;

    public DailyStats Add(DailyStats other) => new() { dt = dt, xp = xp + other.xp, tm = tm + other.tm };

    public DailyStats Copy() => (DailyStats)MemberwiseClone();
}
