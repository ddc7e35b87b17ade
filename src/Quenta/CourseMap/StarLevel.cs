using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>The level a player has reached on a course map.</summary>
public static class StarLevel
{
    extension(VadPlayerPrefs)
    {
        /// <summary>
        /// The level by the course: the highest one whose plus challenges are all done, on the better map of the guitar or on
        /// the current map alone.
        /// </summary>
        public static UserLevel GetUserStarLevel(bool onlyCurrentGameMode)
        {
            var catalogue = APIClientSingleton.Instance;
            var result = On(catalogue.HJList(), byOtherMode: false);
            if (onlyCurrentGameMode || GameInfo.currentInstrument == Instrument.Piano) return result;
            var other = On(GameInfo.isVirtualGuitarMode ? catalogue.HJListRG() : catalogue.HJListVG(), byOtherMode: true);
            var better = other.total > result.total ? other : result;
            better.tutorialCompleted = result.tutorialCompleted || other.tutorialCompleted;
            return better;
        }
    }

    /// <summary>Judges a map by the scores of the current play mode, or by those of the other one.</summary>
    internal static UserLevel On(HJ map, bool byOtherMode)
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
