using Quenta.Highway;

namespace Quenta.Game;

/// <summary>
/// For notes that wait for the player: rises while they move, and falls while they wait. The player has a second for each note. A wait
/// costs at most half of what was gained since the last one, so a player who hits every note always passes, even slowly. In speed modes,
/// a wait costs at once, and also what was gained before, so only a player who keeps the tempo passes.
/// </summary>
internal sealed class WaitingCharge(RunState run) : Charge
{
    private const float PercentASecond = 10;
    private const float Drain = 5;
    private const float DrainByHeart = 4;
    private const float Patience = 1;

    /// <summary>In speed modes, a single wait costs at most this much.</summary>
    private const float CostliestSlip = 30;

    /// <summary>The factor after the last note, when there is nothing left to wait for.</summary>
    private const float AtTheEnd = 6;

    private float _waited;

    /// <summary>How much the current wait can still cost.</summary>
    private float _stake;

    private bool IsAtSpeed => run.Setup.TargetTempo > 100;

    private bool IsEasy => run.Setup.Rules.HasEasyCharge && !IsAtSpeed;

    public override int Shown => (int)Math.Min(100, MathF.Round(Percentage, MidpointRounding.AwayFromZero));

    public override void Hit(NoteObject note)
    {
    }

    public override void Miss(NoteObject note)
    {
    }

    public void Move(float seconds, bool isAtEnd)
    {
        // A full charge stays full.
        if (IsFull) return;
        if (_waited > 0) _waited = _stake = 0;
        var gain = seconds * PercentASecond * (isAtEnd ? AtTheEnd : 1) * (IsEasy ? 2 : 1);
        Percentage += gain;
        _stake = IsAtSpeed ? CostliestSlip : _stake + gain / 2;
    }

    public void Wait(float seconds)
    {
        if (IsFull || IsEasy) return;
        _waited += seconds;
        if (_waited <= Patience && !IsAtSpeed) return;
        // At speed, even a player in time waits a moment at many notes, so that must not cost more in other modes.
        var isStrict = !IsAtSpeed && (run.Setup.IsMastery || run.Setup.IsByHeart);
        var drain = seconds * PercentASecond * Drain * (run.Setup.Song.Difficulty < 2 ? .5f : 1) * (isStrict ? DrainByHeart : 1);
        drain = Math.Min(drain, _stake);
        _stake -= drain;
        Percentage = Math.Max(0, Percentage - drain);
    }
}
