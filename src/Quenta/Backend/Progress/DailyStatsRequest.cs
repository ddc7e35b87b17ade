using System.Collections;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Brings XP and time of each day up to date: of two counts the larger one holds.</summary>
public sealed class DailyStatsRequest : BackendRequest<APIDailyStatsContainer>
{
    public IEnumerator reloadDailyStatsData(bool needsReloadFromServer)
    {
        if (needsReloadFromServer)
        {
            yield return Get($"/dailyStats.getDailyStats?{Player}");
            if (requestError) yield break;
            updateDailyStats(apiResponse!.dailyStats);
        }
        yield return flushUpdatedDailyStatsToServer();
    }

    public IEnumerator flushUpdatedDailyStatsToServer()
    {
        var (real, virtualGuitar) = VadPlayerPrefs.getUpdatedDailyStats();
        if (real.Count + virtualGuitar.Count == 0) yield break;
        // Today's go on counting while they travel.
        (real, virtualGuitar) = (real.ConvertAll(day => day.Copy()), virtualGuitar.ConvertAll(day => day.Copy()));
        yield return Post($"/dailyStats.setDailyStats?{Player}", new APIDailyStatsContainer
        {
            dailyStats = [.. real.Select(day => day.ToAPIDailyStats(false)), .. virtualGuitar.Select(day => day.ToAPIDailyStats(true))],
        });
        if (!requestError) VadPlayerPrefs.clearDailyStatsUpdates(real, virtualGuitar);
    }

    public static void updateDailyStats(List<APIDailyStats> server)
    {
        VadPlayerPrefs.SetDailyStats(
            mergeMaxDailyStats(VadPlayerPrefs.GetRealGuitarUserData().dailyStats, Of(isVg: false)),
            mergeMaxDailyStats(VadPlayerPrefs.GetVirtualGuitarUserData().dailyStats, Of(isVg: true)));

        IEnumerable<DailyStats> Of(bool isVg) => server.Where(day => day.isVg == isVg && day.dt.IsReal).Select(day => day.ToDailyStats());
    }

    /// <summary>The earliest day first, and today last in any case.</summary>
    public static List<DailyStats> mergeMaxDailyStats(IEnumerable<DailyStats> statsLocal, IEnumerable<DailyStats> statsServer)
    {
        var today = VadDate.Now();
        return [.. statsLocal.Concat(statsServer)
            .GroupBy(day => day.dt)
            .Select(days => days.Skip(1).Aggregate(days.First().Copy(), mergeMaxStats))
            .OrderBy(day => day.dt == today)
            .ThenBy(day => day.dt.DateNumber())];
    }

    public static DailyStats mergeMaxStats(DailyStats one, DailyStats other) =>
        new() { dt = one.dt, xp = Math.Max(one.xp, other.xp), tm = Math.Max(one.tm, other.tm), updated = one.updated || other.updated };
}
