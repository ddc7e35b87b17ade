using Quenta.Highway;

namespace Quenta.Game;

/// <summary>The result of a run, for the notices after it.</summary>
public sealed record RunReport
{
    public RunSetup Setup { get; init; } = new();

    /// <summary>The progress of the piece; null if there is nothing to show.</summary>
    public SongProgressInfo? CurrentProgress { get; init; }

    /// <summary>The share of the piece at which the run was lost; null if it wasn't.</summary>
    public float? LostAt { get; init; }

    /// <summary>The run was lost because of early and late notes, not of misses alone.</summary>
    public bool LacksTiming { get; init; }

    /// <summary>No note of the player has been heard, neither in this run nor before. A slow player may play none in a short run.</summary>
    public bool IsUnheard { get; init; }

    /// <summary>The share of a trainer's exercise that was reached when its time was up; none if it was passed.</summary>
    public float? TimeIsUpAt { get; init; }

    /// <summary>Tells the player where to try that exercise again; may be empty.</summary>
    public string TimeIsUpHelp { get; init; } = "";

    /// <summary>The next piece.</summary>
    public SongProgressInfo? NextSongProgress { get; init; }

    /// <summary>Seconds from the first movement to the end.</summary>
    public double Duration { get; init; }

    /// <summary>The playing time earns XP, because the player has hit a note.</summary>
    public bool EarnsXP { get; init; }

    /// <summary>The recorded band is still playing, so there must be no other sound.</summary>
    public bool HasBand { get; init; }
}
