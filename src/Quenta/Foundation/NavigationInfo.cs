namespace Quenta.Foundation;

/// <summary>Where the menu goes on the next arrival, and whether the player follows the course by Let's Go.</summary>
public static class NavigationInfo
{
    public enum View
    {
        Menu = 0,
        RecommendedSongs = 1,
        SongsList = 2,
        HerosJourney = 3,
        Settings = 4,
        ChordsList = 5,
    }

    public static View displayView;

    /// <summary>Carries the start of the next challenge across a restart.</summary>
    public static bool ForceLetsGoAutoStart;

    /// <summary>Start the next challenge on arrival.</summary>
    public static bool LetsGoAutoStart;

    /// <summary>The player follows the course, or is about to.</summary>
    public static bool LetsGo => LetsGoAutoStart || GameInfo.choice.LetsGo;

    /// <summary>The play was started from the course map.</summary>
    public static bool LessonPath => GameInfo.choice.IsOfCourse;

    public static bool LetsGoSpeed => GameInfo.choice.Mode == GameMode.Speed;
    public static bool LetsGoSuperSpeed => GameInfo.choice.Mode is GameMode.SuperSpeed or GameMode.Insanity;
}
