using Quenta.Highway;

namespace Quenta.Game;

/// <summary>
/// Where the notes wait for the player, the charge grows while they move and drains while they wait. He has a second for each of
/// them, and no wait costs more than half of what the way to it has brought: whoever hits every note passes, however long he takes.
/// When the target is above the sheet's tempo, every wait costs at once, and up to everything that the way has brought (but see
/// <see cref="CostliestSlip"/>): only a player who keeps the tempo passes.
/// </summary>
internal sealed class WaitingCharge(RunState run) : Charge
{
    private const float PercentASecond = 10;
    private const float Drain = 5;
    private const float DrainByHeart = 4;
    private const float Patience = 1;

    /// <summary>At speed a single slip costs no more than this, however long the player has played without one.</summary>
    private const float CostliestSlip = 30;

    /// <summary>There is nothing left to wait for.</summary>
    private const float AtTheEnd = 6;

    private float _waited;

    /// <summary>So much may this wait still take.</summary>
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
        // Once it is full it stays so.
        if (IsFull) return;
        if (_waited > 0) _waited = _stake = 0;
        var gain = seconds * PercentASecond * (isAtEnd ? AtTheEnd : 1) * (IsEasy ? 2 : 1);
        Percentage += gain;
        _stake = IsAtSpeed ? Math.Min(_stake + gain, CostliestSlip) : _stake + gain / 2;
    }

    public void Wait(float seconds)
    {
        if (IsFull || IsEasy) return;
        _waited += seconds;
        if (_waited <= Patience && !IsAtSpeed) return;
        var drain = seconds * PercentASecond * Drain * (run.Setup.Song.Difficulty < 2 ? .5f : 1) * (run.Setup.IsMastery || run.Setup.IsByHeart ? DrainByHeart : 1);
        drain = Math.Min(drain, _stake);
        _stake -= drain;
        Percentage -= drain;
    }
}
