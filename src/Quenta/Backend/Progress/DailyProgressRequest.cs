using System.Collections;
using Quenta.Foundation;

namespace Quenta.Backend;

/// <summary>Synchronizes the progress steps of each day, or requests those of another player.</summary>
public sealed class DailyProgressRequest : BackendRequest<APIResponse>
{
    /// <summary>The server limits requests to a few megabytes, and several years would exceed that.</summary>
    private const int DaysAtOnce = 200;

    public IEnumerator reloadDailyProgressData(bool needsReloadFromServer)
    {
        if (needsReloadFromServer)
        {
            yield return Get($"/dailyProgress.getDailyProgress?{Player}&from_date=2020-01-01&with=users");
            if (requestError) yield break;
            updateDailyProgress(apiResponse!.dailyProgress);
        }
        yield return flushUpdatedDailyProgressToServer();
    }

    public IEnumerator getUserDailyProgress(string accountId) =>
        Get($"/dailyProgress.getDailyProgress?{Player}&account_id={BackendClient.Escape(accountId)}");

    public IEnumerator flushUpdatedDailyProgressToServer()
    {
        var days = VadPlayerPrefs.GetDailyProgressList().FindAll(day => day.values.Exists(step => step.updated));
        // Save what was read from the server, even if sending fails.
        VadPlayerPrefs.SaveUserData();
        foreach (var some in days.Chunk(DaysAtOnce))
        {
            var sent = some.SelectMany(day => day.values).Where(step => step.updated).ToArray();
            yield return Post($"/dailyProgress.setDailyProgress?{Player}", new APIDailyProgressContainer
            {
                dailyProgress = [.. some.Select(day => new DailyProgressList { dt = day.dt, values = [.. day.values.Where(step => step.updated).Select(step => step.Clone())] })],
            });
            if (requestError) yield break;
            VadPlayerPrefs.MarkDailyProgressSent(sent);
        }
    }

    public static void updateDailyProgress(List<DailyProgressList> serverDailyProgress)
    {
        var days = VadPlayerPrefs.GetDailyProgressList();
        // Whatever the server lacks must be sent.
        foreach (var day in days) day.values.ForEach(step => step.updated = true);
        var byDate = new Dictionary<VadDate, DailyProgressList>();
        foreach (var day in days) byDate[day.dt] = day;
        foreach (var server in serverDailyProgress.Where(day => day.dt.IsReal))
        {
            if (!byDate.TryGetValue(server.dt, out var day)) days.Add(byDate[server.dt] = day = new DailyProgressList { dt = server.dt });
            foreach (var step in server.values)
            {
                if (day.values.FindLast(mine => mine.type == step.type && mine.isVg == step.isVg && mine.contentId == step.contentId) is { } known)
                {
                    TakeOver(step, known);
                    continue;
                }
                step.updated = false;
                day.values.Add(step);
            }
            day.MoveXPFirst();
        }
        VadPlayerPrefs.ShowEarnedXP();
        var today = VadDate.Now();
        DailyProgressList[] inOrder = [.. days.OrderByDescending(day => day.dt == today).ThenByDescending(day => day.dt.DateNumber())];
        days.Clear();
        days.AddRange(inOrder);
    }

    /// <summary>A step must still be sent only if it is ahead of the server's.</summary>
    private static void TakeOver(AnnotationScoreProgress server, AnnotationScoreProgress mine)
    {
        mine.updated = mine.toPercentage > server.toPercentage || mine.toSeries > server.toSeries || mine.toScore > server.toScore;
        mine.fromPercentage = Math.Min(mine.fromPercentage, server.fromPercentage);
        mine.fromSeries = Math.Min(mine.fromSeries, server.fromSeries);
        mine.fromScore = Math.Min(mine.fromScore, server.fromScore);
        mine.toPercentage = Math.Max(mine.toPercentage, server.toPercentage);
        mine.toSeries = Math.Max(mine.toSeries, server.toSeries);
        mine.toScore = Math.Max(mine.toScore, server.toScore);
        mine.maxSeries = Math.Max(mine.maxSeries, server.maxSeries);
    }
}
