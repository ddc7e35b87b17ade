using SDL;

namespace Quenta.Platform;

/// <summary>
/// Knows how long ago a device last took samples, which it does in lumps of about a hundredth of a second: silence is
/// always playing, and what is gone of it tells.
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
            // Real time runs on while the samples taken stand still: they are closest just after a lump was taken.
            var ahead = FrameTime.Real - _silence.Taken;
            _least = Math.Min(_least, ahead);
            return Math.Min(ahead - Math.Min(_least, _leastBefore), LongestLump);
        }
    }

    /// <summary>The samples often come too late for the device.</summary>
    public bool HasGaps { get; private set; }

    /// <summary>Call it every frame: it takes many looks to know the beat.</summary>
    public void Step()
    {
        while (_silence.Ahead < 5) _silence.Repeat();
        if (FrameTime.Real >= _nextSecond)
        {
            // What was known a second ago is forgotten, for devices have clocks of their own.
            _nextSecond = FrameTime.Real + 1;
            HasGaps = _gaps.Note(FrameTime.Real, _least);
            (_leastBefore, _least) = (_least, double.PositiveInfinity);
        }
        _ = Passed;
    }

    public void Dispose() => _silence.Dispose();
}
