namespace Quenta.Foundation;

/// <summary>A way to master a piece or a trainer, chosen before it starts.</summary>
public enum GameMode
{
    Normal,
    Mastery,
    Speed,
    SuperSpeed,
    Memory,
    PlayByEar,
    Improvise,

    /// <summary>By heart and at super speed.</summary>
    Insanity,

    /// <summary>The fretboard trainer asks for intervals in place of notes.</summary>
    Intervals,
}

public static class GameModes
{
    /// <summary>
    /// Sets the flags of the play state to those of one mode. The game and the trainers hear of a mode in no other way,
    /// so <see cref="GameMode.Normal"/> clears them all.
    /// </summary>
    public static void Choose(GameMode mode)
    {
        GameInfo.LetsGoMasteryMode = mode == GameMode.Mastery;
        GameInfo.isMemory = mode is GameMode.Memory or GameMode.Insanity;
        GameInfo.isPlayByEar = mode == GameMode.PlayByEar;
        GameInfo.isImprovise = mode == GameMode.Improvise;
        GameInfo.isInterval = mode == GameMode.Intervals;
        NavigationInfo.LetsGoSpeed = mode == GameMode.Speed;
        NavigationInfo.LetsGoSuperSpeed = mode is GameMode.SuperSpeed or GameMode.Insanity;
    }

    /// <summary>What the flags say now, as far as it concerns a piece.</summary>
    public static GameMode Current
    {
        get
        {
            var isByHeart = GameInfo.isMemory || GameInfo.isPlayByEar;
            return isByHeart && NavigationInfo.LetsGoSuperSpeed ? GameMode.Insanity
                : GameInfo.isPlayByEar ? GameMode.PlayByEar
                : GameInfo.isMemory ? GameMode.Memory
                : NavigationInfo.LetsGoSuperSpeed ? GameMode.SuperSpeed
                : NavigationInfo.LetsGoSpeed ? GameMode.Speed
                : GameInfo.LetsGoMasteryMode ? GameMode.Mastery
                : GameMode.Normal;
        }
    }

    public static string NameOf(GameMode mode) => mode switch
    {
        GameMode.Mastery => Localized.String("MASTERY", "Mastery"),
        GameMode.Speed => Localized.String("SELECT_PLAY_MODE_SPEED", "Speed"),
        GameMode.SuperSpeed => Localized.String("SELECT_PLAY_MODE_SUPER_SPEED", "Super speed"),
        GameMode.Memory => Localized.String("MEMORY", "Memory"),
        GameMode.PlayByEar => Localized.String("HEARING", "Hearing"),
        GameMode.Improvise => Localized.String("IMPROVISE", "Improvise"),
        GameMode.Insanity => Localized.String("INSANITY", "Insanity"),
        GameMode.Intervals => Localized.String("SELECT_PLAY_MODE_INTERVALS", "Intervals"),
        _ => Localized.String("SELECT_PLAY_MODE_NORMAL", "Normal"),
    };
}
