namespace Quenta.Foundation;

public static partial class VadPlayerPrefs
{
    private const int OldestDay = 600;

    /// <summary>Imports the data of the first versions, once per installation.</summary>
    public static void MigrateIfNeeded()
    {
        if (Flag("migration_2")) return;
        RealRecord().Join(VadPlayerPrefsOld.Days(OldestDay), VadPlayerPrefsOld.Scores());
        SaveUserData();
        // The flag must not reach the disk before the progress.
        ProgressStore.Flush();
        SetFlag("migration_2", true);
    }
}
