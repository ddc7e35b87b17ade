namespace Quenta.Foundation;

/// <summary>A way to play a piece or a trainer, chosen before the start.</summary>
public enum GameMode
{
    Normal,
    Mastery,
    Speed,
    SuperSpeed,
    Memory,
    PlayByEar,
    Improvise,

    /// <summary>From memory and at super speed.</summary>
    Insanity,

    /// <summary>The fretboard trainer asks for intervals instead of notes.</summary>
    Intervals,
}

public static class GameModes
{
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
