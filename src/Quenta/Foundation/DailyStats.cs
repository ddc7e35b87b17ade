using System.Text.Json.Serialization;

namespace Quenta.Foundation;

/// <summary>How much was played on one day.</summary>
public sealed class DailyStats
{
    /// <summary>Seconds that adding up may cost.</summary>
    private const float Rounding = 1;

    public VadDate dt = VadDate.Now();
    public int xp;

    /// <summary>Seconds played.</summary>
    public float tm;

    /// <summary>Changed since it was last sent to the player's account.</summary>
    public bool updated = true;

    /// <summary>So much of it was played here since it was last sent.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int newXP;

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public float newTime;

    /// <summary>So much was played here and sent, and whether it has arrived isn't known yet.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int sentXP;

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public float sentTime;

    /// <summary>So much of it was played here in all. The server adds up what each machine says.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public int ownXP;

    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)]
    public float ownTime;

    /// <summary>By this name the server knows it again. There is none until it is first sent.</summary>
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

    /// <summary>More was played, on this machine.</summary>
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

    /// <summary>The account has it as it was sent. Who has played on since then has more to send.</summary>
    internal void Arrive()
    {
        (sentXP, sentTime) = (0, 0);
        updated = newXP != 0 || newTime != 0;
    }

    /// <summary>
    /// Adds what was played elsewhere: by so much the account has grown beyond what this machine has told it or heard from
    /// it. An account that has less has lost something, and gets it back.
    /// </summary>
    internal DailyStats Join(DailyStats account)
    {
        var day = Copy();
        // What got no answer may have arrived all the same. It has not while the account lacks it.
        if (account.xp < xp - newXP || account.tm < tm - newTime - Rounding) (day.newXP, day.newTime) = (newXP + sentXP, newTime + sentTime);
        (day.sentXP, day.sentTime) = (0, 0);
        day.xp += Math.Max(0, account.xp - (day.xp - day.newXP));
        day.tm += Math.Max(0, account.tm - (day.tm - day.newTime));
        return day;
    }
}
