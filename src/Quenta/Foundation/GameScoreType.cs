namespace Quenta.Foundation;

/// <summary>What a note counts as in the score.</summary>
public enum GameScoreType
{
    Early = 0,
    Great = 1,
    Late = 2,
    Miss = 3,
    None = 4,
}
