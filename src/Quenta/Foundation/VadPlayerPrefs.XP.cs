namespace Quenta.Foundation;

/// <summary>Experience points, and the playing time that earns them.</summary>
public static partial class VadPlayerPrefs
{
    /// <summary>Seconds of playing for one XP.</summary>
    public static float GetUserTimePerXP() => 4.5f;

    /// <param name="day">The day on which they were earned, which may be over; null for today.</param>
    public static void AddToTotalExercisePoints(int sum, float gameTime, VadDate? day = null)
    {
        day ??= VadDate.Now();
        if (sum > 0 && GetTotalExercisePoints(false) == 0) LogFirstXP();
        Record.DayOf(day).Play(sum, gameTime);
        SetXPProgress(XPOn(day), StreakAfter(MergedDays().Where(known => !day.IsBefore(known.dt))), day);
        UpdateXP();
        SaveUserData();
    }

    public static int GetTotalExercisePoints(bool otherMode) => SummaryOf(otherMode).totalXP;

    /// <summary>Updates the totals in <see cref="GameInfo"/>.</summary>
    public static void UpdateXP()
    {
        var summary = GetMergedUserDataSummary();
        GameInfo.SetXP(summary.totalXP, summary.xpToday, summary.maxXPInOneDay);
    }

    public static UserDataSummary GetMergedUserDataSummary() => GetMergedUserData().GetSummary();

    private static UserDataSummary SummaryOf(bool otherMode) => WithScores(RecordOf(otherMode)).GetSummary();

    private static void LogFirstXP()
    {
        var otherXP = GetTotalExercisePoints(true);
        VadFirebase.LogEvent("first_xp", "other_mode_total_xp", otherXP);
        if (otherXP == 0)
            VadFirebase.SetUserProperty("first_xp_mode", GameInfo.isVirtualGuitarMode ? "virtual_guitar" : "real_guitar");
    }
}
