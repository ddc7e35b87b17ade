using System.Text.Json;
using Quenta.Server.Accounts;
using Quenta.Server.Data;

namespace Quenta.Server.Progress;

/// <summary>
/// Remembers for each login which totals of the latest days its program knows. Earlier versions of the program send only a new total,
/// so this tells how much was played.
/// </summary>
internal static class KnownDays
{
    /// <summary>Counting both instruments.</summary>
    public const int Most = 20;

    /// <summary>Empty for a login from before the server remembered this.</summary>
    public static async Task<string> Of(Work work, Caller caller) =>
        await work.First($"SELECT days FROM tokens WHERE hash = {caller.TokenHash}", row => row.Text(0)) ?? "";

    public static string Among(IEnumerable<DayStats> days) => JsonSerializer.Serialize(
        days.OrderByDescending(day => day.dt.Number).ThenBy(day => day.isVg).Take(Most).Select(day => day with { parts = null }), ProgressBook.Briefly);

    public static Task<int> Store(Work work, Caller caller, string days) =>
        work.Run($"UPDATE tokens SET days = {days} WHERE hash = {caller.TokenHash}");

    /// <summary>Adds to each day what the caller's program knew of it. From now on, the program knows what it sends.</summary>
    public static async Task AddTo((int Day, DayStats Record)[] sent, Work work, Caller caller)
    {
        if (await Of(work, caller) is not { Length: > 0 } stored) return;
        var known = JsonSerializer.Deserialize<DayStats[]>(stored)!.ToDictionary(day => (day.dt.Number, day.isVg));
        // Of earlier days, nothing is remembered.
        var earliest = known.Count < Most ? 0 : known.Keys.Min(key => key.Number);
        for (var i = 0; i < sent.Length; i++)
        {
            var (number, day) = sent[i];
            if (number <= earliest) continue;
            var before = known.GetValueOrDefault((number, day.isVg)) ?? day with { xp = 0, tm = 0 };
            sent[i].Record = day with { Known = before };
            known[(number, day.isVg)] = before with { xp = Math.Max(before.xp, day.xp), tm = Math.Max(before.tm, day.tm) };
        }
        await Store(work, caller, Among(known.Values));
    }
}
