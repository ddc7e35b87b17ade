namespace Quenta.Game;

/// <summary>What helps a player who doesn't get on by himself.</summary>
public enum RunAdvice
{
    /// <summary>He has heard the piece often enough.</summary>
    PressGo,

    PressGoNow,

    /// <summary>He has forgotten the notes, or hasn't found them by ear.</summary>
    ListenAgain,

    /// <summary>The time to find the notes by ear is up, and they are shown.</summary>
    TryNotes,

    /// <summary>He plays a riff over and over, and misses too much.</summary>
    FillCharge,

    /// <summary>He plays an exercise at speed, and the notes keep waiting for him.</summary>
    KeepTempo,

    /// <summary>He has practised the piece to its end, and missed too much.</summary>
    HitMore,
}
