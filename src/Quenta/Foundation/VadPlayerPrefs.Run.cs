using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>Records a run while it is played, so that neither a crash nor an empty battery loses its result.</summary>
public static partial class VadPlayerPrefs
{
    private const string RunKey = "Run";

    public static void RecordRun(RunSoFar run) => Device.RunRecord.SetString(RunKey, StoredJson.Write(run));

    /// <summary>Saves the record now, instead of a moment later.</summary>
    public static void StoreRunRecord() => Task.Run(Device.RunRecord.Save);

    /// <summary>Call this after the run's result was passed to the store. The record is deleted once the result is on the disk.</summary>
    public static void ForgetRun()
    {
        var (settings, record, run) = (Device.Settings, Device.RunRecord, Device.RunRecord.GetString(RunKey));
        ProgressStore.WhenStored(() =>
        {
            // The next run may have started.
            if (!settings.CanSave || record.GetString(RunKey) != run) return;
            record.Delete(RunKey);
            record.Save();
        });
    }

    /// <summary>Saves the recorded result of a run that was interrupted.</summary>
    public static void KeepInterruptedRun()
    {
        if (ReadRun() is not { } run) return;
        // The score is saved before the playing time, so if the time is already there, everything is.
        if (run.day.tm == 0 || SecondsPlayed() - run.before <= GetUserTimePerXP() / 2)
        {
            if (run.score is { } score) PatchAnnotationScore(score, AnnotationScoreType.None);
            if (run.day.tm > 0) AddToTotalExercisePoints(run.day.xp, run.day.tm, run.day.dt);
            ProgressStore.Flush();
        }
        // Delete it now: the next start may use another instrument, whose progress is stored elsewhere.
        if (Device.Settings.CanSave) Device.RunRecord.Delete(RunKey);
    }

    /// <summary>The total of all instruments on this machine. Results from other machines may arrive during a run.</summary>
    internal static float SecondsPlayed()
    {
        var seconds = 0f;
        foreach (var day in RealRecord().Data.dailyStats) seconds += day.ownTime;
        foreach (var day in VirtualRecord().Data.dailyStats) seconds += day.ownTime;
        return seconds;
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
