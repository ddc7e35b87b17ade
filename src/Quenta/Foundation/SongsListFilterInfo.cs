/*
 * Carries the song lists' choices in mutable fields; levelUpDifficulty is raised to 1 only at
 * construction, so later assignments must keep that bound.
 */
namespace Quenta.Foundation;

/// <summary>What the song lists show.</summary>
public sealed class SongsListFilterInfo(
    GuitarPlaystyle playstyle, SongDifficulty difficulty, int maxFrets, int levelUpDifficulty)
{
    public int maxFrets = maxFrets;
    public GuitarPlaystyle playstyle = playstyle;
    public SongDifficulty difficulty = difficulty;

    /// <summary>At least 1.</summary>
    public int levelUpDifficulty = Math.Max(1, levelUpDifficulty);
}
