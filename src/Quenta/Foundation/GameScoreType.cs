namespace Quenta.Foundation;

/// <summary>How the score counts a note.</summary>
public enum GameScoreType
{
    Early = 0,
    Great = 1,
    Late = 2,
    Miss = 3,
    None = 4,
}
