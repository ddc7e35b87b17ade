namespace Quenta.Foundation;

/// <summary>A range of levels, both ends included, out of all levels from 1 to a highest one. The lists show only the songs in it.</summary>
public readonly record struct SongDifficulty(int min, int max, int highest)
{
    /// <summary>Songs without a level, which have 0, belong to every range.</summary>
    public bool Includes(int level) => level == 0 || (level >= min && level <= max);

    /// <summary>
    /// The range after a press on a level. A level outside becomes the nearer end; a press on an end leaves only that level. Between
    /// the ends, a level in the lower half of all levels becomes the lower end, any other one the upper end.
    /// </summary>
    public SongDifficulty Press(int level) =>
        level == min || level == max ? this with { min = level, max = level }
        : level < min || (level < max && 2 * level <= highest) ? this with { min = level }
        : this with { max = level };

    /// <summary>The ends can meet, but not pass each other.</summary>
    public SongDifficulty MoveMin(int level) => this with { min = Math.Clamp(level, 1, max) };

    /// <inheritdoc cref="MoveMin"/>
    public SongDifficulty MoveMax(int level) => this with { max = Math.Clamp(level, min, highest) };
}
