namespace Quenta.Foundation;

public static partial class VadPlayerPrefs
{
    private const int OldestDay = 600;

    /// <summary>Takes over what the first versions stored. This runs once in an installation.</summary>
    public static void MigrateIfNeeded()
    {
        if (Flag("migration_2")) return;
        RealRecord().Join(VadPlayerPrefsOld.Days(OldestDay), VadPlayerPrefsOld.Scores());
        SaveUserData();
        // The mark must not be on the disk before the progress is.
        ProgressStore.Flush();
        SetFlag("migration_2", true);
    }
}
