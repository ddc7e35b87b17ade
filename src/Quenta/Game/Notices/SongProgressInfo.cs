using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>The progress of a piece, for the notice after a run. For the notice of the next piece, <c>from</c> and <c>to</c> are the same.</summary>
/// <param name="annotationId">"level_up" for the progress toward the next level of the course.</param>
/// <param name="bestProgress">The best progress before this run.</param>
/// <param name="maxProgress">The value when complete: 100 for percentages, otherwise the number of drills or parts.</param>
/// <param name="level">The level of the course that the player is completing; 0 for a piece.</param>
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

/// <summary>The track of a song.</summary>
public enum SongMode
{
    None = 0,
    Melody = 1,
    Rhythm = 2,
}
