using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The result of a song.</summary>
public sealed record GameOverInfo(
    Annotation annotation,
    SongType songType,
    int totalScore,
    int great,
    int late,
    int early,
    int miss,
    int previousTotalScore)
{
    /// <summary>The mode in which the song was played.</summary>
    public GameMode Mode { get; init; }
}
