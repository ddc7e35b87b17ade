namespace Quenta.Foundation;

/// <summary>Memory that is no longer needed.</summary>
public static class SpareMemory
{
    private const int MillisecondsBetween = 30_000;

    private static long _collectedAt = -MillisecondsBetween;

    /// <summary>
    /// Gives it back to the system now, so that nothing has to be collected in the middle of a song. It takes a moment, under
    /// the cover between two scenes. Who has just begun a song has left little behind.
    /// </summary>
    public static void GiveBack()
    {
        if (Environment.TickCount64 < _collectedAt + MillisecondsBetween) return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        _collectedAt = Environment.TickCount64;
    }
}
