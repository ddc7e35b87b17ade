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

    /// <param name="isSong">Start with the first song, instead of the lessons and exercises before it.</param>
    public static void GoToLevel(int level, bool isSong = false)
    {
        var levels = APIClientSingleton.Instance.HJList().levels;
        if (levels.ElementAtOrDefault(Math.Max(0, level - 1))?.melody.FirstOrDefault(challenge => !isSong || challenge.challengeType == "melody_song") is { } first)
            VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(first.id);
        VadFirebase.SetUserProperty("assessment_level", level.ToString());
        VadFirebase.LogEvent("set_assessment_level", "level", level);
    }
}
