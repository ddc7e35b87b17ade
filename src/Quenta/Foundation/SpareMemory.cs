namespace Quenta.Foundation;

/// <summary>Returns unused memory to the system.</summary>
public static class SpareMemory
{
    private const int MillisecondsBetween = 30_000;

    private static long _collectedAt = -MillisecondsBetween;

    /// <summary>
    /// Collects garbage now, so that it doesn't happen in the middle of a song. This takes a moment, and runs behind the cover
    /// between two scenes. Soon after the last time it does nothing, because there is little to collect.
    /// </summary>
    public static void GiveBack()
    {
        if (Environment.TickCount64 < _collectedAt + MillisecondsBetween) return;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        _collectedAt = Environment.TickCount64;
    }
}
