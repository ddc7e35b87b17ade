using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>The tempo of a run, in percent of the written one. In a riff, it rises with each success, and drops slightly after misses.</summary>
internal sealed class AdaptiveTempo(RunSetup setup)
{
    private const int EasyGain = 15;
    private const int LargestGain = 10;
    private const int SmallestGain = 2;

    /// <summary>It never drops further than this below the best.</summary>
    private const int Slack = 15;

    private const double Long = 30;

    private int _floor = setup.StartTempo;
    private int _reached;
    private int _lastGain = LargestGain;
    private bool _hasHit;
    private double _climbedAt = double.PositiveInfinity;
    private double _gaveWayAt = double.PositiveInfinity;

    public int Percentage { get; private set; } = setup.StartTempo;

    public bool IsAtTarget => Percentage >= setup.TargetTempo;

    /// <summary>Seconds since the first note at this tempo; 0 before it.</summary>
    public double Seconds => Math.Max(0, VadGameTime.TimeWithoutPause() - _climbedAt);

    /// <summary>The player has been at this tempo for a long time.</summary>
    public bool IsStuck => Seconds > Long;

    /// <summary>Sets the player's choice. The tempo won't drop below it on its own.</summary>
    public void Choose(int percentage)
    {
        BeginAttempt();
        Percentage = _floor = _reached = percentage;
    }

    /// <summary>Starts a new attempt. Its time counts from its first note, and again from the first hit.</summary>
    public void BeginAttempt()
    {
        _hasHit = false;
        _lastGain = LargestGain;
        _climbedAt = _gaveWayAt = double.PositiveInfinity;
    }

    /// <summary>Call it for each hit, before <see cref="Play"/>.</summary>
    public void Hit()
    {
        // A player may watch for a while first. That isn't time needed for the riff.
        if (!_hasHit) BeginAttempt();
        _hasHit = true;
    }

    /// <summary>Call it for each judged note.</summary>
    public void Play()
    {
        if (double.IsPositiveInfinity(_climbedAt)) _climbedAt = _gaveWayAt = VadGameTime.TimeWithoutPause();
    }

    /// <summary>The player has mastered the riff. Increases the tempo, more so after a quick success, and returns the difference.</summary>
    public int Climb(double passSeconds)
    {
        var next = Math.Min(setup.TargetTempo, Percentage + Gain(passSeconds));
        var gain = next - Percentage;
        if (_reached < next) _reached = Percentage;
        Percentage = next;
        _climbedAt = VadGameTime.TimeWithoutPause();
        return gain;
    }

    /// <summary>The player has missed a note. Lowers the tempo by one percent, at most once per pass. True if it did.</summary>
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
        // The number of passes at full tempo that would have fit into this time.
        var passes = double.IsPositiveInfinity(_climbedAt) ? 0 : (int)((VadGameTime.TimeWithoutPause() - _climbedAt) / passSeconds);
        _lastGain = Math.Min(Math.Clamp(_lastGain + 3, 5, LargestGain), Math.Max(SmallestGain, LargestGain + 1 - passes));
        return _lastGain;
    }
}
