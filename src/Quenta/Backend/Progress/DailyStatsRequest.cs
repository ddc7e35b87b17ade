using System.Collections;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Synchronizes the XP and playing time of each day. Results from several machines are added up.</summary>
public sealed class DailyStatsRequest : BackendRequest<APIDailyStatsContainer>
{
    public IEnumerator reloadDailyStatsData(bool needsReloadFromServer)
    {
        if (needsReloadFromServer || VadPlayerPrefs.HasDaysUnderWay())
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
        VadPlayerPrefs.SendDailyStats(real.Concat(virtualGuitar));
        var days = new APIDailyStatsContainer
        {
            dailyStats = [.. real.Select(day => day.ToAPIDailyStats(false)), .. virtualGuitar.Select(day => day.ToAPIDailyStats(true))],
        };
        yield return Post($"/dailyStats.setDailyStats?{Player}", () =>
        {
            // Save first that these days were sent. Otherwise, if the program ended before the answer, it would later take its own
            // XP for another machine's.
            ProgressStore.Flush();
            return WireJson.Write(days);
        });
        if (!requestError) VadPlayerPrefs.clearDailyStatsUpdates(real, virtualGuitar);
    }

    public static void updateDailyStats(List<APIDailyStats> server)
    {
        VadPlayerPrefs.SetDailyStats(
            Join(VadPlayerPrefs.GetRealGuitarUserData().dailyStats, Of(isVg: false)),
            Join(VadPlayerPrefs.GetVirtualGuitarUserData().dailyStats, Of(isVg: true)));
        VadPlayerPrefs.ShowEarnedXP();

        ILookup<VadDate, APIDailyStats> Of(bool isVg) => server.Where(day => day.isVg == isVg && day.dt.IsReal).ToLookup(day => day.dt);
    }

    /// <summary>The earliest day comes first. Today is always the last one, even without results.</summary>
    private static List<DailyStats> Join(IEnumerable<DailyStats> here, ILookup<VadDate, APIDailyStats> account)
    {
        var today = VadDate.Now();
        return [.. here.Concat(account.Select(days => new DailyStats { dt = days.Key, updated = false }))
            .DistinctBy(day => day.dt)
            .Select(day => account[day.dt].DefaultIfEmpty(new APIDailyStats()).Aggregate(day, (joined, known) => joined.Join(known.ToDailyStats(joined.machine))))
            .OrderBy(day => day.dt == today)
            .ThenBy(day => day.dt.DateNumber())];
    }
}
