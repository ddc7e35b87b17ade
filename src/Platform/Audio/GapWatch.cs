namespace Quenta.Platform;

/// <summary>
/// Notices that a device again and again runs out of samples, because the machine is too busy to bring them in time: after each gap
/// it is further behind, and stays there.
/// </summary>
internal sealed class GapWatch
{
    private const double Shortest = .008;

    // While the program opens there may be one or two.
    private const int Most = 4;
    private const double Memory = 30;

    private readonly Queue<double> _gaps = new(Most);
    private double _behind = double.PositiveInfinity;

    /// <summary>True when it happens too often.</summary>
    /// <param name="now">Seconds of any clock; a call for each is enough.</param>
    /// <param name="behind">How far the device is behind that clock.</param>
    public bool Note(double now, double behind)
    {
        if (behind - _behind > Shortest) _gaps.Enqueue(now);
        _behind = behind;
        while (_gaps.TryPeek(out var first) && first < now - Memory) _gaps.Dequeue();
        return _gaps.Count >= Most;
    }
}
