using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>The player's level on a course map.</summary>
public static class StarLevel
{
    extension(VadPlayerPrefs)
    {
        /// <summary>The highest level with all its plus challenges completed: on the guitar, that of the better map.</summary>
        public static UserLevel GetUserStarLevel()
        {
            var catalogue = APIClientSingleton.Instance;
            var result = On(catalogue.HJList(), byOtherMode: false);
            if (GameInfo.currentInstrument == Instrument.Piano) return result;
            var other = On(GameInfo.isVirtualGuitarMode ? catalogue.HJListRG() : catalogue.HJListVG(), byOtherMode: true);
            var better = other.total > result.total ? other : result;
            better.tutorialCompleted = result.tutorialCompleted || other.tutorialCompleted;
            return better;
        }
    }

    /// <summary>The level on a map, by the scores of the current play mode or of the other one.</summary>
    internal static UserLevel On(HJ map, bool byOtherMode)
    {
        var reached = map.levels.Where(IsComplete).Select(level => level.level).DefaultIfEmpty().Max();
        return new UserLevel
        {
            melody = reached,
            total = reached,
            tutorialCompleted = map.levels.SelectMany(level => level.tutorial).All(challenge => challenge.IsCompleted(byOtherMode)),
        };

        // For the first level, the last challenge is enough if it was completed in the current play mode.
        bool IsComplete(HJLevel level) =>
            (level.plus.Length > 0 && level.plus.All(challenge => challenge.IsCompleted(byOtherMode)))
            || (level == map.levels[0] && level.plus is [.., var last] && last.IsCompleted());
    }
}
