using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>Mastery and speed leave no more room than there is before the score can't be mastered any longer.</summary>
internal sealed class SurvivalCharge : Charge
{
    private const int PerfectScore = 20000;

    private readonly GameScoreObject _score;
    private readonly int _notes;

    public SurvivalCharge(GameScoreObject score, int notes)
    {
        (_score, _notes) = (score, notes);
        Update();
    }

    public override bool IsFull => false;

    public override bool IsLost => Percentage < 0 || (Shown == 0 && _score.total < _notes);

    public override void Hit(NoteObject note) => Update();

    public override void Miss(NoteObject note) => Update();

    private void Update() => Percentage = (_score.MaxAchievableScore(_notes) - GameScoreObject.MasteredScoreLimit) * 100f / (PerfectScore - GameScoreObject.MasteredScoreLimit);
}
