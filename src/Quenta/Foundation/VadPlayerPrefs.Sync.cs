namespace Quenta.Foundation;

/// <summary>What the player's account needs: the changes since it was last written to, and a way to write back.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>Takes over scores that were merged with the account's. Others stay as they are.</summary>
    public static void SetAnnotationScores(List<AnnotationScore> rgScores, List<AnnotationScore> vgScores)
    {
        foreach (var score in rgScores) RealRecord().Scores[score.id] = score;
        foreach (var score in vgScores) VirtualRecord().Scores[score.id] = score;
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

    public static void clearAnnotationScoreUpdates()
    {
        RealRecord().Data.updatedAnnotationScores.Clear();
        VirtualRecord().Data.updatedAnnotationScores.Clear();
        SaveUserData();
    }

    public static (List<DailyStats> Real, List<DailyStats> Virtual) getUpdatedDailyStats() =>
        (RealRecord().Data.dailyStats.FindAll(day => day.updated), VirtualRecord().Data.dailyStats.FindAll(day => day.updated));

    public static void clearDailyStatsUpdates() => MarkDailyStatsListUpdated(false);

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

    /// <summary>Lets the next upload send every score.</summary>
    public static void MarkAllSongsUpdated()
    {
        RealRecord().MarkAllUpdated();
        VirtualRecord().MarkAllUpdated();
        SaveUserData();
    }
}
