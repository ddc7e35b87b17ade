using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>For Mastery and speed modes: the charge is empty as soon as the score can no longer reach "mastered".</summary>
internal sealed class SurvivalCharge : Charge
{
    private const int PerfectScore = 20000;

    private readonly GameScoreObject _score;
    private readonly int _notes;
    private bool _hasMissed;

    public SurvivalCharge(GameScoreObject score, int notes)
    {
        (_score, _notes) = (score, notes);
        Update(hasMissed: false);
    }

    public override bool IsFull => false;

    /// <summary>At exactly 0, the run continues after a hit, but not after a miss.</summary>
    public override bool IsLost => Percentage < 0 || (_hasMissed && Shown == 0 && _score.total < _notes);

    /// <summary>If no note had been early or late, the misses alone wouldn't have ended the run.</summary>
    public bool LacksTiming => _score.early + _score.late > 0 && (_notes - _score.miss) * PerfectScore / _notes > GameScoreObject.MasteredScoreLimit;

    public override void Hit(NoteObject note) => Update(hasMissed: false);

    public override void Miss(NoteObject note) => Update(hasMissed: true);

    private void Update(bool hasMissed)
    {
        _hasMissed = hasMissed;
        Percentage = (_score.MaxAchievableScore(_notes) - GameScoreObject.MasteredScoreLimit) * 100f / (PerfectScore - GameScoreObject.MasteredScoreLimit);
    }
}
