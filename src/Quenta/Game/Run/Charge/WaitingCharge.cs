using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Where the notes wait for the player, the charge grows while they move and drains while they wait.</summary>
internal sealed class WaitingCharge(RunState run) : Charge
{
    private const float PercentASecond = 10;
    private const float Drain = 5;
    private const float DrainByHeart = 4;

    /// <summary>There is nothing left to wait for.</summary>
    private const float AtTheEnd = 6;

    public override int Shown => (int)Math.Min(100, MathF.Round(Percentage, MidpointRounding.AwayFromZero));

    public override void Hit(NoteObject note)
    {
    }

    public override void Miss(NoteObject note)
    {
    }

    public void Move(float seconds, bool isAtEnd) => Add(seconds * (isAtEnd ? AtTheEnd : 1) * (run.Setup.Rules.HasEasyCharge ? 2 : 1));

    public void Wait(float seconds)
    {
        if (run.Setup.Rules.HasEasyCharge) return;
        Add(-seconds * Drain * (run.Setup.Song.Difficulty < 2 ? .5f : 1) * (run.Setup.IsMastery || run.Setup.IsByHeart ? DrainByHeart : 1));
    }

    private void Add(float seconds)
    {
        // Once it is full it stays so.
        if (!IsFull) Percentage = Math.Max(0, Percentage + seconds * PercentASecond);
    }
}
