namespace Quenta.Game;

/// <summary>Advice for players who make no progress.</summary>
public enum RunAdvice
{
    /// <summary>The player has listened to the piece often enough.</summary>
    PressGo,

    PressGoNow,

    /// <summary>The player has forgotten the notes, or hasn't found them by ear.</summary>
    ListenAgain,

    /// <summary>The time to find the notes by ear is up, and they are shown.</summary>
    TryNotes,

    /// <summary>The player repeats a riff, but misses too many notes.</summary>
    FillCharge,

    /// <summary>The player is too slow for an exercise at speed, so the notes keep waiting.</summary>
    KeepTempo,

    /// <summary>The player has practiced the piece to the end, but missed too many notes.</summary>
    HitMore,

    /// <summary>The player has hit enough notes, but too many of them early or late for this mode.</summary>
    PlayInTime,
}
