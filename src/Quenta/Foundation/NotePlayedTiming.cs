namespace Quenta.Foundation;

/// <summary>How a note was played. The numbers differ from those of <see cref="GameScoreType"/>.</summary>
public enum NotePlayedTiming
{
    None = 0,
    Early = 1,
    Great = 2,
    Late = 3,
    Miss = 4,
}
