using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>The level a player has reached on a course map.</summary>
internal static class StarLevel
{
    /// <summary>Judges a map by the scores of the current play mode, or by those of the other one.</summary>
    public static UserLevel On(HJ map, bool byOtherMode)
    {
        var reached = map.levels.Where(IsComplete).Select(level => level.level).DefaultIfEmpty().Max();
        return new UserLevel
        {
            melody = reached,
            total = reached,
            tutorialCompleted = map.levels.SelectMany(level => level.tutorial).All(challenge => challenge.IsCompleted(byOtherMode)),
        };

        // Of the first level the last challenge is enough, when it was done in the current play mode.
        bool IsComplete(HJLevel level) =>
            (level.plus.Length > 0 && level.plus.All(challenge => challenge.IsCompleted(byOtherMode)))
            || (level == map.levels[0] && level.plus is [.., var last] && last.IsCompleted());
    }
}
