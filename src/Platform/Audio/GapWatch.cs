namespace Quenta.Platform;

/// <summary>
/// Notices when a device repeatedly runs out of samples because the machine is too busy. After each gap, the device stays that much
/// further behind.
/// </summary>
internal sealed class GapWatch
{
    private const double Shortest = .008;

    // One or two gaps are normal while the program starts.
    private const int Most = 4;
    private const double Memory = 30;

    private readonly Queue<double> _gaps = new(Most);
    private double _behind = double.PositiveInfinity;

    /// <summary>True when there are too many gaps.</summary>
    /// <param name="now">Seconds, by any clock. One call per second is enough.</param>
    /// <param name="behind">How far the device is behind that clock.</param>
    public bool Note(double now, double behind)
    {
        if (behind - _behind > Shortest) _gaps.Enqueue(now);
        _behind = behind;
        while (_gaps.TryPeek(out var first) && first < now - Memory) _gaps.Dequeue();
        return _gaps.Count >= Most;
    }
}
