using Quenta.Highway;

namespace Quenta.Game;

/// <summary>What the notices after a run have to know of it.</summary>
public sealed record RunReport
{
    /// <summary>What was played.</summary>
    public RunSetup Setup { get; init; } = new();

    /// <summary>How far the piece has come; none when there is nothing to show.</summary>
    public SongProgressInfo? CurrentProgress { get; init; }

    /// <summary>The share of the piece at which it was lost; none when it wasn't.</summary>
    public float? LostAt { get; init; }

    /// <summary>The share of a trainer's exercise that was reached when its time was up; none if it was passed.</summary>
    public float? TimeIsUpAt { get; init; }

    /// <summary>What is played next.</summary>
    public SongProgressInfo? NextSongProgress { get; init; }

    /// <summary>Says first that the piece is played by heart or by ear.</summary>
    public bool ShowsSpecialMode { get; init; }

    /// <summary>Seconds from the first motion to the end.</summary>
    public double Duration { get; init; }

    /// <summary>The time played earns XP: the player went on to the end, or pressed Go.</summary>
    public bool EarnsXP { get; init; }

    /// <summary>A band still plays, so no other sound celebrates.</summary>
    public bool HasBand { get; init; }
}
