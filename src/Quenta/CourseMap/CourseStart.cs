using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.CourseMap;

/// <summary>Where the course begins for somebody who can play already.</summary>
public static class CourseStart
{
    public static void GoToLevel(int level)
    {
        var levels = APIClientSingleton.Instance.HJList().levels;
        if (levels.ElementAtOrDefault(Math.Max(0, level - 1))?.melody.FirstOrDefault() is { } first) VadPlayerPrefs.SetCurrentHeroesJourneyChallenge(first.id);
        VadFirebase.SetUserProperty("assessment_level", level.ToString());
        VadFirebase.LogEvent("set_assessment_level", "level", level);
    }
}
