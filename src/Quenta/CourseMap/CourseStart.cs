using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>Where the course starts for a player with experience.</summary>
public static class CourseStart
{
    /// <summary>Earlier levels teach the positions and fingering of notes.</summary>
    public const int LevelOfSongs = 4;

    /// <summary>From this level on, players know scales and common chords.</summary>
    public const int LevelOfBands = 6;

    /// <summary>Moves the player to the beginning of a level. A player who has come further by playing stays there.</summary>
    /// <param name="isSong">Start with the first song, instead of the lessons and exercises before it.</param>
    public static void GoToLevel(int level, bool isSong = false)
    {
        var map = APIClientSingleton.Instance.HJList();
        if (!IsBeyond(map, level) && map.levels.ElementAtOrDefault(Math.Max(0, level - 1))?.melody.FirstOrDefault(challenge => !isSong || challenge.challengeType == "melody_song") is { } first)
            VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(first.id);
        VadFirebase.SetUserProperty("assessment_level", level.ToString());
        VadFirebase.LogEvent("set_assessment_level", "level", level);
    }

    private static bool IsBeyond(HJ map, int level)
    {
        var course = new Course(map, VadPlayerPrefs.GetCurrentHeroesJourneyChallenge());
        return (course.NextStop?.Level ?? int.MaxValue) > level && course.Stops.Any(stop => stop.Level > level && stop.Completed > 0);
    }
}
