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

    /// <summary>What the player calls it: on its tab, and on the way back to it.</summary>
    public static string NameOf(View view) => view switch
    {
        View.RecommendedSongs or View.SongsList => Localized.String("GAME_OVER_SONGS", "Songs"),
        View.HerosJourney => Localized.String("GAME_OVER_LEVEL_UP", "Level Up"),
        View.ChordsList => Localized.String("GAME_OVER_CHORDS", "Chords"),
        _ => Localized.String("GAME_OVER_HOME", "Home"),
    };

    public static View displayView;

    /// <summary>The settings lie over that view on the next arrival, where the player has left them.</summary>
    public static bool ReturnsToSettings;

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
