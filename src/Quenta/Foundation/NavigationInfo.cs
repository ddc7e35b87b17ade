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

    public static bool LetsGo;

    /// <summary>The play was started from the course map.</summary>
    public static bool LessonPath;

    public static bool LetsGoSpeed;
    public static bool LetsGoSuperSpeed;
}
