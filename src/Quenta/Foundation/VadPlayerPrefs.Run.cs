using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>The record of a run is kept while it is played, so that neither a crash nor an empty battery takes away what it has earned.</summary>
public static partial class VadPlayerPrefs
{
    private const string RunKey = "Run";

    public static void RecordRun(RunSoFar run) => Device.RunRecord.SetString(RunKey, StoredJson.Write(run));

    /// <summary>Writes the record now, without waiting for a later one.</summary>
    public static void StoreRunRecord() => Task.Run(Device.RunRecord.Save);

    /// <summary>All that the run has earned was handed over to be stored: once it is, the record has done its work.</summary>
    public static void ForgetRun()
    {
        var (settings, record, run) = (Device.Settings, Device.RunRecord, Device.RunRecord.GetString(RunKey));
        ProgressStore.WhenStored(() =>
        {
            // The next run may have begun.
            if (!settings.CanSave || record.GetString(RunKey) != run) return;
            record.Delete(RunKey);
            record.Save();
        });
    }

    /// <summary>Keeps what was recorded of a run that never came to its end.</summary>
    public static void KeepInterruptedRun()
    {
        if (ReadRun() is not { } run) return;
        // A result is kept before the time that it took: where the time counts already, all is there.
        if (run.day.tm == 0 || SecondsPlayed() - run.before <= GetUserTimePerXP() / 2)
        {
            if (run.score is { } score) PatchAnnotationScore(score, AnnotationScoreType.None);
            if (run.day.tm > 0) Credit(run.day);
            SaveUserData();
            ProgressStore.Flush();
        }
        // Kept once, for a later start may be with another instrument, whose progress lies elsewhere.
        if (Device.Settings.CanSave) Device.RunRecord.Delete(RunKey);
    }

    /// <summary>In all, on the real instrument and on that on the screen.</summary>
    internal static float SecondsPlayed()
    {
        var seconds = 0f;
        foreach (var day in RealRecord().Data.dailyStats) seconds += day.tm;
        foreach (var day in VirtualRecord().Data.dailyStats) seconds += day.tm;
        return seconds;
    }

    private static void Credit(DailyStats played)
    {
        Record.Add(played);
        var xp = XPOn(played.dt);
        // The day may be long over, and its streak with it.
        var streak = Math.Max(GetCurrentDailyGoalStreak(), xp >= dailyGoalXP ? 1 : 0);
        RealRecord().ProgressOn(played.dt).Add(XPStep(xp, streak));
    }

    private static RunSoFar? ReadRun()
    {
        var text = Device.RunRecord.GetString(RunKey);
        try
        {
            return text.Length == 0 ? null : StoredJson.Read<RunSoFar>(text);
        }
        catch (Exception error)
        {
            ErrorLog.Write("The record of the last run is damaged", error);
            return null;
        }
    }
}
