namespace Quenta.Foundation;

/// <summary>Which page the menu opens next, and whether the player follows the course with Let's Go.</summary>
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

    /// <summary>The page's name for the player, used on its tab and on the way back to it.</summary>
    public static string NameOf(View view) => view switch
    {
        View.RecommendedSongs or View.SongsList => Localized.String("GAME_OVER_SONGS", "Songs"),
        View.HerosJourney => Localized.String("GAME_OVER_LEVEL_UP", "Level Up"),
        View.ChordsList => Localized.String("GAME_OVER_CHORDS", "Chords"),
        _ => Localized.String("GAME_OVER_HOME", "Home"),
    };

    public static View displayView;

    /// <summary>Opens the settings over that page, because the player left them open.</summary>
    public static bool ReturnsToSettings;

    /// <summary>Like <see cref="LetsGoAutoStart"/>, but also survives a restart.</summary>
    public static bool ForceLetsGoAutoStart;

    /// <summary>Starts the next challenge when the menu opens.</summary>
    public static bool LetsGoAutoStart;

    /// <summary>The player is following the course, or is about to.</summary>
    public static bool LetsGo => LetsGoAutoStart || GameInfo.choice.LetsGo;

    /// <summary>The player started from the course map.</summary>
    public static bool LessonPath => GameInfo.choice.IsOfCourse;

    public static bool LetsGoSpeed => GameInfo.choice.Mode == GameMode.Speed;
    public static bool LetsGoSuperSpeed => GameInfo.choice.Mode is GameMode.SuperSpeed or GameMode.Insanity;
}
