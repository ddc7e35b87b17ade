using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The result of a song played.</summary>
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
    /// <summary>In which it was played.</summary>
    public GameMode Mode { get; init; }
}
