namespace Quenta.Foundation;

/// <summary>Synchronization with the player's account: the unsent changes, and methods to store the account's data.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>Stores scores that were merged with the account's. Other scores stay unchanged.</summary>
    public static void SetAnnotationScores(List<AnnotationScore> rgScores, List<AnnotationScore> vgScores)
    {
        RealRecord().TakeOver(rgScores);
        VirtualRecord().TakeOver(vgScores);
        RefreshCourseMaps();
        SaveUserData();
    }

    public static void SetDailyStats(List<DailyStats> rgDailyStats, List<DailyStats> vgDailyStats)
    {
        RealRecord().Data.dailyStats = rgDailyStats;
        VirtualRecord().Data.dailyStats = vgDailyStats;
        UpdateXP();
        SaveUserData();
    }

    /// <summary>The first step of each day shows its XP. This sets it to the total of all instruments and machines.</summary>
    internal static void ShowEarnedXP()
    {
        var days = MergedDays();
        var places = days.Index().ToDictionary(day => day.Item.dt, day => day.Index);
        foreach (var day in GetDailyProgressList())
        {
            if (day.values is not [{ type: AnnotationScoreDetailedType.XP_XP } shown, ..] || !places.TryGetValue(day.dt, out var place) || shown.toScore == days[place].xp) continue;
            // Together they may have reached a goal that none of them has reached alone.
            var streak = StreakAfter(days.Take(place + 1));
            var earned = XPStep(days[place].xp, streak);
            shown.updated |= earned.toScore > shown.toScore;
            shown.toScore = earned.toScore;
            shown.toPercentage = Math.Max(shown.toPercentage, Math.Min(earned.toPercentage, 100));
            shown.toSeries = Math.Max(shown.toSeries, earned.toSeries);
        }
    }

    /// <summary>The changed scores on the virtual guitar, and on all other instruments. These are the stored lists, not copies.</summary>
    public static (List<AnnotationScore> Real, List<AnnotationScore> Virtual) getUpdatedAnnotationScores() =>
        (RealRecord().Data.updatedAnnotationScores, VirtualRecord().Data.updatedAnnotationScores);

    /// <summary>The server has received these scores. Newer results still have to be sent.</summary>
    internal static void clearAnnotationScoreUpdates(IReadOnlyCollection<AnnotationScore> sent)
    {
        // A newer result is another object.
        var arrived = sent.ToHashSet();
        RealRecord().Data.updatedAnnotationScores.RemoveAll(arrived.Contains);
        VirtualRecord().Data.updatedAnnotationScores.RemoveAll(arrived.Contains);
        SaveUserData();
    }

    /// <summary>There is progress that the account doesn't have yet.</summary>
    public static bool HasUnsentProgress()
    {
        var ((real, virtualGuitar), (realDays, virtualDays)) = (getUpdatedAnnotationScores(), getUpdatedDailyStats());
        // A new day starts without XP, but is marked as changed.
        return real.Count + virtualGuitar.Count > 0 || realDays.Concat(virtualDays).Any(day => day.xp > 0 || day.tm > 0)
            || GetDailyProgressList().Exists(day => day.values.Exists(step => step.updated));
    }

    public static (List<DailyStats> Real, List<DailyStats> Virtual) getUpdatedDailyStats() =>
        (RealRecord().Data.dailyStats.FindAll(day => day.updated), VirtualRecord().Data.dailyStats.FindAll(day => day.updated));

    /// <summary>Some days were sent without an answer, so the account must be read before more is sent.</summary>
    internal static bool HasDaysUnderWay() => RealRecord().Data.dailyStats.Concat(VirtualRecord().Data.dailyStats).Any(day => day.IsUnderWay);

    /// <summary>Marks days that are about to be sent.</summary>
    internal static void SendDailyStats(IEnumerable<DailyStats> days)
    {
        foreach (var day in days) day.Send();
        SaveUserData();
    }

    /// <summary>The server has received these days.</summary>
    internal static void clearDailyStatsUpdates(IEnumerable<DailyStats> real, IEnumerable<DailyStats> virtualGuitar)
    {
        Clear(RealRecord(), real);
        Clear(VirtualRecord(), virtualGuitar);
        SaveUserData();

        static void Clear(ProgressRecord record, IEnumerable<DailyStats> sent)
        {
            foreach (var day in sent) record.Data.dailyStats.Find(mine => mine.dt == day.dt)?.Arrive();
        }
    }

    /// <summary>Makes the next synchronization send everything, because the server may have lost it.</summary>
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

    /// <summary>The server has received these steps. A step that has changed since is another object.</summary>
    internal static void MarkDailyProgressSent(IEnumerable<AnnotationScoreProgress> sent)
    {
        foreach (var step in sent) step.updated = false;
        SaveUserData();
    }

    /// <summary>Makes the next synchronization send every score.</summary>
    public static void MarkAllSongsUpdated()
    {
        RealRecord().MarkAllUpdated();
        VirtualRecord().MarkAllUpdated();
        SaveUserData();
    }
}
