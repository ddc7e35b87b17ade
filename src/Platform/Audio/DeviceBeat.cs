using SDL;

namespace Quenta.Platform;

/// <summary>
/// Knows how long ago a device last took samples. A device takes them in blocks of about a hundredth of a second, so silence always
/// plays here, to see how much of it is gone.
/// </summary>
internal sealed class DeviceBeat : IDisposable
{
    private const double LongestLump = .03;

    private readonly SoundStream _silence;
    private readonly GapWatch _gaps = new();
    private double _least = double.PositiveInfinity;
    private double _leastBefore = double.PositiveInfinity;
    private double _nextSecond;

    public DeviceBeat(SDL_AudioDeviceID device)
    {
        _silence = new SoundStream(device);
        _silence.Begin(new AudioClip(new float[44100]), 0);
    }

    /// <summary>Seconds since the device last took samples.</summary>
    public double Passed
    {
        get
        {
            // Real time runs on between two blocks, so the difference is smallest right after a block was taken.
            var ahead = FrameTime.Real - _silence.Taken;
            _least = Math.Min(_least, ahead);
            return Math.Min(ahead - Math.Min(_least, _leastBefore), LongestLump);
        }
    }

    /// <summary>The device often runs out of samples.</summary>
    public bool HasGaps { get; private set; }

    /// <summary>Call this every frame: it takes many measurements to find the device's rhythm.</summary>
    public void Step()
    {
        _silence.Repeat(ahead: 5);
        if (FrameTime.Real >= _nextSecond)
        {
            // Old measurements are dropped, because a device's clock drifts from ours.
            _nextSecond = FrameTime.Real + 1;
            HasGaps = _gaps.Note(FrameTime.Real, _least);
            (_leastBefore, _least) = (_least, double.PositiveInfinity);
        }
        _ = Passed;
    }

    public void Dispose() => _silence.Dispose();
}
