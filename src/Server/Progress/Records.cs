using System.Text.Json;
using System.Text.Json.Serialization;
using static System.Math;

namespace Quenta.Server.Progress;

/// <summary>A calendar day. Sunday is 0.</summary>
public sealed record Date(int Year, int Month, int Day, int DayOfWeek)
{
    public int Number => Year * 10000 + Month * 100 + Day;

    /// <summary>An invalid date would crash the programs that read it.</summary>
    public bool IsReal => Year is >= 1 and <= 9999 && Month is >= 1 and <= 12 && Day >= 1 && Day <= DateTime.DaysInMonth(Year, Month);
}

/// <summary>
/// A record of a player's progress. Programs may send it repeatedly and in any order: of two versions, the higher value of each number
/// counts.
/// </summary>
public interface IProgress<T>
{
    /// <summary>Identifies the record among others of the same day.</summary>
    string Item { get; }

    T Merge(T newer);
}

/// <summary>XP and playing time of a day, on all of the player's machines that the sender knows of.</summary>
public sealed record DayStats(Date dt, bool isVg, int xp, float tm) : IProgress<DayStats>
{
    private const int MostMachines = 50;

    /// <summary>
    /// The share of each machine. Two machines that send at the same time don't know of each other, and each one can tell whether its own
    /// share is missing after a backup was restored.
    /// </summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public Part[]? parts { get; init; }

    /// <summary>What the sender knew of this day before it played more. Null if that is unknown.</summary>
    [JsonIgnore]
    public DayStats? Known { get; init; }

    public bool IsReal() => dt.IsReal && float.IsFinite(tm) && (parts is null
        || (parts.Length <= MostMachines && parts.All(part => part.machine.Length <= 20 && part.machine.All(char.IsAsciiLetterOrDigit) && float.IsFinite(part.tm))));

    string IProgress<DayStats>.Item => $"{isVg}";

    public DayStats Merge(DayStats newer)
    {
        Part[] all = [.. (parts ?? []).Concat(newer.parts ?? [])
            .GroupBy(part => part.machine, (machine, states) => states.Aggregate((a, b) => new Part(machine, Max(a.xp, b.xp), Max(a.tm, b.tm))))
            .Take(MostMachines)];
        // Programs of earlier versions send no parts. What they add counts, even if other machines have played in the meantime.
        var known = newer.Known ?? newer;
        return this with
        {
            xp = (int)Min(Max(Max(newer.xp, all.Sum(part => (long)part.xp)), xp + Max(0L, newer.xp - known.xp)), int.MaxValue),
            tm = Max(Max(newer.tm, all.Sum(part => part.tm)), tm + Max(0, newer.tm - known.tm)),
            parts = all.Length > 0 ? all : null,
        };
    }
}

public sealed record Part(string machine, int xp, float tm);

/// <summary>The best results on a piece. The names are part of the protocol.</summary>
public sealed record Score(
    string annotationId, bool isVg, int score, int practice, int play, int bpm, int tBpm, int elvl, int mem, int memp,
    int ear, int mst, int mstp, int ssd, int spd, int spdp, int ssdp, int ins, int insp, int imp, int instr) : IProgress<Score>
{
    string IProgress<Score>.Item => $"{isVg} {annotationId}";

    // The target tempo isn't a result, so the latest one counts.
    public Score Merge(Score o) => new(
        annotationId, isVg, Max(score, o.score), Max(practice, o.practice), Max(play, o.play), Max(bpm, o.bpm), o.tBpm,
        Max(elvl, o.elvl), Max(mem, o.mem), Max(memp, o.memp), Max(ear, o.ear), Max(mst, o.mst), Max(mstp, o.mstp),
        Max(ssd, o.ssd), Max(spd, o.spd), Max(spdp, o.spdp), Max(ssdp, o.ssdp), Max(ins, o.ins), Max(insp, o.insp),
        Max(imp, o.imp), Max(instr, o.instr));
}

/// <summary>A step of progress on a day.</summary>
public sealed record Step(
    string contentId, bool isVg, int fromPercentage, int toPercentage, int fromSeries, int toSeries, int maxSeries,
    int fromScore, int toScore, bool updated, int instr, int type, string typeString = "") : IProgress<Step>
{
    string IProgress<Step>.Item => $"{type} {isVg} {contentId}";

    public Step Merge(Step o) => this with
    {
        fromPercentage = Min(fromPercentage, o.fromPercentage),
        toPercentage = Max(toPercentage, o.toPercentage),
        fromSeries = Min(fromSeries, o.fromSeries),
        toSeries = Max(toSeries, o.toSeries),
        maxSeries = Max(maxSeries, o.maxSeries),
        fromScore = Min(fromScore, o.fromScore),
        toScore = Max(toScore, o.toScore),
    };
}

/// <summary>The player's level on the course.</summary>
public sealed record UserLevel(
    string accountId = "0", int startLevel = 0, bool tutorialCompleted = false, int plus = 0, int melody = 0, int rhythm = 0,
    int memory = 0, int hearing = 0, int theory = 0, int total = 0);

/// <summary>The steps of one day, as programs send them.</summary>
public sealed record PlayedDay(Date dt)
{
    public Step[] values { get; init; } = [];
}

/// <summary>The steps of one day, as programs read them. The protocol has the time under two spellings.</summary>
public sealed record DaySteps
{
    public required Date dt { get; init; }

    public required string latestTimeStamp { get; init; }

    public string latestTimestamp => latestTimeStamp;

    public required IReadOnlyList<StoredStep> values { get; init; }
}

/// <summary>A <see cref="Step"/> that is sent as it is stored, without its zeros, because friends receive hundreds of them at a time.</summary>
[JsonConverter(typeof(Converter))]
public readonly record struct StoredStep(string Json)
{
    private sealed class Converter : JsonConverter<StoredStep>
    {
        public override StoredStep Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => throw new NotSupportedException();

        public override void Write(Utf8JsonWriter writer, StoredStep value, JsonSerializerOptions options) => writer.WriteRawValue(value.Json, skipInputValidation: true);
    }
}
