namespace Quenta.Foundation;

public static partial class VadPlayerPrefs
{
    private const int OldestDay = 600;

    /// <summary>Imports the data of the first versions, and repairs what earlier ones have done, once per installation.</summary>
    public static void MigrateIfNeeded()
    {
        ReturnLevelIfNeeded();
        if (Flag("migration_2")) return;
        RealRecord().Join(VadPlayerPrefsOld.Days(OldestDay), VadPlayerPrefsOld.Scores());
        SaveUserData();
        // The flag must not reach the disk before the progress.
        ProgressStore.Flush();
        SetFlag("migration_2", true);
    }

    /// <summary>Sends the player's level again, because earlier versions could lower it in the account.</summary>
    private static void ReturnLevelIfNeeded()
    {
        if (Flag("migration_3")) return;
        SetHasFlushedUserLevelToBackend(false);
        SetFlag("migration_3", true);
    }
}
