using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>Where the course begins for somebody who can play already.</summary>
public static class CourseStart
{
    /// <summary>The levels before it teach where notes lie, and which finger takes them.</summary>
    public const int LevelOfSongs = 4;

    /// <summary>From here on scales and the usual chords are known.</summary>
    public const int LevelOfBands = 6;

    /// <param name="isSong">It begins with the first song, not with the lessons and exercises before it.</param>
    public static void GoToLevel(int level, bool isSong = false)
    {
        var levels = APIClientSingleton.Instance.HJList().levels;
        if (levels.ElementAtOrDefault(Math.Max(0, level - 1))?.melody.FirstOrDefault(challenge => !isSong || challenge.challengeType == "melody_song") is { } first)
            VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(first.id);
        VadFirebase.SetUserProperty("assessment_level", level.ToString());
        VadFirebase.LogEvent("set_assessment_level", "level", level);
    }
}
