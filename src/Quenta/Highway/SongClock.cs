using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Highway;

/// <summary>The position in a piece, in seconds of its sheet. It stops while the game is paused.</summary>
public sealed class SongClock
{
    private const double LongestFrame = .04;

    private double _time;
    private double _since;
    private double _speed = 1;
    private bool _runs;

    /// <summary>
    /// Seconds until the next frame at the latest, even if it takes longer than this one. Sounds that are due by then must be
    /// started now.
    /// </summary>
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

    /// <summary>Seconds of the sheet per real second.</summary>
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
