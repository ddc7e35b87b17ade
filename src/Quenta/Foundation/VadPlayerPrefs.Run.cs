using Quenta.Platform;

namespace Quenta.Foundation;

/// <summary>A run is noted while it is played, so that neither a crash nor an empty battery takes away what it has earned.</summary>
public static partial class VadPlayerPrefs
{
    private const string RunKey = "Run";

    public static void NoteRun(RunSoFar run) => Device.Notes.SetString(RunKey, StoredJson.Write(run));

    /// <summary>Has the notes written without waiting for more of them.</summary>
    public static void StoreNotes() => Task.Run(Device.Notes.Save);

    /// <summary>All that the run has earned was handed over to be stored: once it is, the note has done its work.</summary>
    public static void ForgetRun()
    {
        var (settings, notes, run) = (Device.Settings, Device.Notes, Device.Notes.GetString(RunKey));
        ProgressStore.WhenStored(() =>
        {
            // The next run may have begun.
            if (!settings.CanSave || notes.GetString(RunKey) != run) return;
            notes.Delete(RunKey);
            notes.Save();
        });
    }

    /// <summary>Keeps what was noted of a run that never came to its end.</summary>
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
        if (Device.Settings.CanSave) Device.Notes.Delete(RunKey);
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
        var text = Device.Notes.GetString(RunKey);
        try
        {
            return text.Length == 0 ? null : StoredJson.Read<RunSoFar>(text);
        }
        catch (Exception error)
        {
            ErrorLog.Write("The note of the last run is damaged", error);
            return null;
        }
    }
}
