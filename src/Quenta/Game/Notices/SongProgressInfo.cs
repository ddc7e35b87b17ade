using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>How far a piece has come, for the notice after a run. Before the next piece <c>from</c> and <c>to</c> are the same.</summary>
/// <param name="annotationId">"level_up" for the way to the next level of the course.</param>
/// <param name="bestProgress">The best there was before this run.</param>
/// <param name="maxProgress">The value that means complete: 100 for percentages, else the number of drills or parts.</param>
/// <param name="level">Level of the course that is being completed; 0 for a piece.</param>
public sealed record SongProgressInfo(
    string annotationId,
    string name,
    PlayMode playMode,
    PlayType playType,
    int fromProgress,
    int toProgress,
    int bestProgress,
    int maxProgress,
    bool isPercentage,
    SongMode songMode = SongMode.None,
    int level = 0);

/// <summary>Which track of a song a piece is.</summary>
public enum SongMode
{
    None = 0,
    Melody = 1,
    Rhythm = 2,
}
