namespace Quenta.Foundation;

/// <summary>What the player's account needs: the changes since it was last written to, and a way to write back.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>Takes over scores that were merged with the account's. Others stay as they are.</summary>
    public static void SetAnnotationScores(List<AnnotationScore> rgScores, List<AnnotationScore> vgScores)
    {
        RealRecord().TakeOver(rgScores);
        VirtualRecord().TakeOver(vgScores);
        SaveUserData();
    }

    public static void SetDailyStats(List<DailyStats> rgDailyStats, List<DailyStats> vgDailyStats)
    {
        RealRecord().Data.dailyStats = rgDailyStats;
        VirtualRecord().Data.dailyStats = vgDailyStats;
        SaveUserData();
    }

    /// <summary>The changed scores of the real and of the virtual instrument: the lists themselves.</summary>
    public static (List<AnnotationScore> Real, List<AnnotationScore> Virtual) getUpdatedAnnotationScores() =>
        (RealRecord().Data.updatedAnnotationScores, VirtualRecord().Data.updatedAnnotationScores);

    /// <summary>These scores have arrived. What was played since they were sent is still to be sent.</summary>
    internal static void clearAnnotationScoreUpdates(IReadOnlyCollection<AnnotationScore> sent)
    {
        // A better result is another object.
        var arrived = sent.ToHashSet();
        RealRecord().Data.updatedAnnotationScores.RemoveAll(arrived.Contains);
        VirtualRecord().Data.updatedAnnotationScores.RemoveAll(arrived.Contains);
        SaveUserData();
    }

    /// <summary>Something was played that the account doesn't have yet.</summary>
    public static bool HasUnsentProgress()
    {
        var ((real, virtualGuitar), (realDays, virtualDays)) = (getUpdatedAnnotationScores(), getUpdatedDailyStats());
        // A new day begins with a count of nothing, which is to be sent too.
        return real.Count + virtualGuitar.Count > 0 || realDays.Concat(virtualDays).Any(day => day.xp > 0 || day.tm > 0)
            || GetDailyProgressList().Exists(day => day.values.Exists(step => step.updated));
    }

    public static (List<DailyStats> Real, List<DailyStats> Virtual) getUpdatedDailyStats() =>
        (RealRecord().Data.dailyStats.FindAll(day => day.updated), VirtualRecord().Data.dailyStats.FindAll(day => day.updated));

    /// <summary>These days have arrived as they were sent. Who has played on since then has more to send.</summary>
    internal static void clearDailyStatsUpdates(IEnumerable<DailyStats> real, IEnumerable<DailyStats> virtualGuitar)
    {
        Clear(RealRecord(), real);
        Clear(VirtualRecord(), virtualGuitar);
        SaveUserData();

        static void Clear(ProgressRecord record, IEnumerable<DailyStats> sent)
        {
            foreach (var day in sent)
                if (record.Data.dailyStats.Find(mine => mine.dt == day.dt) is { } stored && stored.xp == day.xp && stored.tm == day.tm)
                    stored.updated = false;
        }
    }

    /// <summary>Lets the next upload send everything, for the server may have lost it.</summary>
    public static void MarkAllUpdated()
    {
        MarkAllSongsUpdated();
        MarkDailyStatsListUpdated(true);
        MarkDailyProgressListUpdated(true);
        SetHasFlushedUserLevelToBackend(false);
    }

    public static void MarkDailyStatsListUpdated(bool updated)
    {
        RealRecord().Data.dailyStats.ForEach(day => day.updated = updated);
        VirtualRecord().Data.dailyStats.ForEach(day => day.updated = updated);
        SaveUserData();
    }

    public static void MarkDailyProgressListUpdated(bool updated)
    {
        foreach (var day in GetDailyProgressList()) day.values.ForEach(step => step.updated = updated);
        SaveUserData();
    }

    /// <summary>These steps have arrived; one that has gone further since is another object.</summary>
    internal static void MarkDailyProgressSent(IEnumerable<AnnotationScoreProgress> sent)
    {
        foreach (var step in sent) step.updated = false;
        SaveUserData();
    }

    /// <summary>Lets the next upload send every score.</summary>
    public static void MarkAllSongsUpdated()
    {
        RealRecord().MarkAllUpdated();
        VirtualRecord().MarkAllUpdated();
        SaveUserData();
    }
}
