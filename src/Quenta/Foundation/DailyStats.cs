using System.Text.Json.Serialization;

namespace Quenta.Foundation;

/// <summary>XP and playing time of one day.</summary>
public sealed class DailyStats
{
    /// <summary>Seconds that may be lost to rounding when times are added.</summary>
    private const float Rounding = 1;

    public VadDate dt = VadDate.Now();
    public int xp;

    /// <summary>Seconds played.</summary>
    public float tm;

    /// <summary>Changed since it was last sent to the player's account.</summary>
    public bool updated = true;

    /// <summary>XP earned on this machine since it was last sent.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int newXP;

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public float newTime;

    /// <summary>XP earned on this machine and sent, but not confirmed by the server yet.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int sentXP;

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public float sentTime;

    /// <summary>All XP earned on this machine. The server adds up the values of all machines.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int ownXP;

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public float ownTime;

    /// <summary>Identifies this machine's values on the server. It is created when they are first sent.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public string? machine;

    internal bool IsUnderWay => sentXP != 0 || sentTime != 0;

    public DailyStats Copy() => (DailyStats)MemberwiseClone();

    public DailyStats Add(DailyStats other) => new()
    {
        dt = dt,
        xp = xp + other.xp,
        tm = tm + other.tm,
        newXP = newXP + other.newXP,
        newTime = newTime + other.newTime,
        sentXP = sentXP + other.sentXP,
        sentTime = sentTime + other.sentTime,
        ownXP = ownXP + other.ownXP,
        ownTime = ownTime + other.ownTime,
        machine = machine ?? other.machine,
    };

    /// <summary>Adds a result from this machine.</summary>
    internal void Play(int points, float seconds)
    {
        (xp, newXP, ownXP) = (xp + points, newXP + points, ownXP + points);
        (tm, newTime, ownTime) = (tm + seconds, newTime + seconds, ownTime + seconds);
        updated = true;
    }

    internal void Send()
    {
        if (ownXP != 0 || ownTime != 0) machine ??= Random.Shared.GetString("abcdefghijklmnopqrstuvwxyz0123456789", 10);
        (sentXP, newXP) = (sentXP + newXP, 0);
        (sentTime, newTime) = (sentTime + newTime, 0);
    }

    /// <summary>The server has confirmed what was sent. Anything played since then is still unsent.</summary>
    internal void Arrive()
    {
        (sentXP, sentTime) = (0, 0);
        updated = newXP != 0 || newTime != 0;
    }

    /// <summary>
    /// Adds what was played on other machines: the amount by which the account exceeds what this machine has sent to it or received
    /// from it. If the account has less, it has lost data, which will be sent again.
    /// </summary>
    internal DailyStats Join(DailyStats account)
    {
        var day = Copy();
        // Unconfirmed values may have arrived anyway. They haven't if the account has less than it should.
        if (account.xp < xp - newXP || account.tm < tm - newTime - Rounding)
        {
            (day.newXP, day.newTime) = (newXP + sentXP, newTime + sentTime);
            day.updated = true;
        }
        // Other machines may have played more than what the account has lost.
        day.updated |= account.ownXP < ownXP || account.ownTime < ownTime;
        (day.sentXP, day.sentTime) = (0, 0);
        day.xp += Math.Max(0, account.xp - (day.xp - day.newXP));
        day.tm += Math.Max(0, account.tm - (day.tm - day.newTime));
        return day;
    }
}
