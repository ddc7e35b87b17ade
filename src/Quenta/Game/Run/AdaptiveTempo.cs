using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>The tempo of a run in percent of the sheet's. In a riff it climbs with every success, and gives way a little while notes are missed.</summary>
internal sealed class AdaptiveTempo(RunSetup setup)
{
    private const int EasyGain = 15;
    private const int LargestGain = 10;
    private const int SmallestGain = 2;

    /// <summary>It never gives way further than so much below the best.</summary>
    private const int Slack = 15;

    private const double Long = 30;

    private int _floor = setup.StartTempo;
    private int _reached;
    private int _lastGain = LargestGain;
    private double _climbedAt = double.PositiveInfinity;
    private double _gaveWayAt = double.PositiveInfinity;

    public int Percentage { get; private set; } = setup.StartTempo;

    public bool IsAtTarget => Percentage >= setup.TargetTempo;

    /// <summary>Seconds since the first note at this tempo; 0 before it.</summary>
    public double Seconds => Math.Max(0, VadGameTime.TimeWithoutPause() - _climbedAt);

    /// <summary>The player has played at this tempo for long.</summary>
    public bool IsStuck => Seconds > Long;

    /// <summary>The player's own choice; it won't become slower than that by itself.</summary>
    public void Choose(int percentage)
    {
        BeginAttempt();
        Percentage = _floor = percentage;
        _reached = percentage + Slack;
    }

    /// <summary>A new attempt: how long it takes counts from its first note.</summary>
    public void BeginAttempt()
    {
        _lastGain = LargestGain;
        _climbedAt = _gaveWayAt = double.PositiveInfinity;
    }

    /// <summary>A note was judged.</summary>
    public void Play()
    {
        if (double.IsPositiveInfinity(_climbedAt)) _climbedAt = _gaveWayAt = VadGameTime.TimeWithoutPause();
    }

    /// <summary>The riff was mastered. A quick success earns a large step; gives how much.</summary>
    public int Climb(double passSeconds)
    {
        var next = Math.Min(setup.TargetTempo, Percentage + Gain(passSeconds));
        var gain = next - Percentage;
        if (_reached < next) _reached = Percentage;
        Percentage = next;
        _climbedAt = VadGameTime.TimeWithoutPause();
        return gain;
    }

    /// <summary>A note was missed: true when the tempo has given way by one percent, which it does once a pass.</summary>
    public bool GiveWay(double passSeconds)
    {
        if (VadGameTime.TimeWithoutPause() - _gaveWayAt <= passSeconds * 100 / Percentage) return false;
        if (Percentage <= Math.Max(_floor, _reached - Slack) || IsAtTarget) return false;
        Percentage--;
        _gaveWayAt = VadGameTime.TimeWithoutPause();
        return true;
    }

    private int Gain(double passSeconds)
    {
        if (setup.Rules.HasEasyCharge) return EasyGain;
        // Passes at full tempo that would have fitted into the time.
        var passes = double.IsPositiveInfinity(_climbedAt) ? 0 : (int)((VadGameTime.TimeWithoutPause() - _climbedAt) / passSeconds);
        _lastGain = Math.Min(Math.Clamp(_lastGain + 3, 5, LargestGain), Math.Max(SmallestGain, LargestGain + 1 - passes));
        return _lastGain;
    }
}
