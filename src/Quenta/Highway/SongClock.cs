using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>Where a piece is, in seconds of its sheet. It stands still while the game's clock does.</summary>
public sealed class SongClock
{
    private const double LongestFrame = .04;

    private double _time;
    private double _since;
    private double _speed = 1;
    private bool _runs;

    /// <summary>Seconds in which the next frame has come, even if it takes longer than this one: what is due by then has to be given to the loudspeakers now.</summary>
    public static double UntilNextFrame => Math.Max(FrameTime.Delta, LongestFrame);

    public double Time
    {
        get => _runs ? _time + (VadGameTime.TimeWithoutPause() - _since) * _speed : _time;
        set
        {
            _time = value;
            _since = VadGameTime.TimeWithoutPause();
        }
    }

    /// <summary>Seconds of the sheet in a real one.</summary>
    public double Speed
    {
        get => _speed;
        set
        {
            if (_speed == value) return;
            Time = Time;
            _speed = value;
        }
    }

    public bool Runs
    {
        get => _runs;
        set
        {
            if (_runs == value) return;
            Time = Time;
            _runs = value;
        }
    }
}
