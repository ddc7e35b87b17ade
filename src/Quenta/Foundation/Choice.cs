using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>
/// What is played next, and how. Whoever chooses makes a whole one, so that nothing of the last is left; the game derives the rules
/// of its runs from it.
/// </summary>
public sealed record Choice
{
    /// <summary>A song, its chords, an exercise, a lesson or a trainer.</summary>
    public Annotation? Item { get; init; }

    /// <summary>The drill of the item that is played; none for the whole.</summary>
    public string? DrillId { get; init; }

    public PlayMode PlayMode { get; init; }

    public PlayType PlayType { get; init; }

    public SongType SongType { get; init; }

    /// <summary>The item is an exercise: its drills lead to the next one, not to a song.</summary>
    public bool IsOnlyDrills { get; init; }

    /// <summary>The pages of a lesson, or what a trainer trains.</summary>
    public Learn? Learn { get; init; }

    public GameMode Mode { get; init; }

    /// <summary>Switched while playing; until then the mode says it.</summary>
    public bool? HidesNotes { get; init; }

    /// <summary>Switched while playing; until then the mode says it.</summary>
    public bool? IsSurvival { get; init; }

    /// <summary>Switched while playing; until then the piece decides it.</summary>
    public bool? HasMetronome { get; init; }

    /// <summary>The player tries out the guitar on the screen, without a piece.</summary>
    public bool IsFreePlay { get; init; }

    /// <summary>It was chosen on the course map.</summary>
    public bool IsOfCourse { get; init; }

    /// <summary>The player follows the course: who has played this to the end is led on.</summary>
    public bool LetsGo { get; init; }

    /// <summary>The challenge that becomes the player's place on the course as soon as he has played something of it; else empty.</summary>
    public string ChallengeId { get; init; } = "";

    public bool IsByHeart => HidesNotes ?? Mode is GameMode.Memory or GameMode.Insanity;

    public bool IsMastery => IsSurvival ?? Mode == GameMode.Mastery;

    /// <summary>Percent of the sheet's tempo.</summary>
    public int TargetTempo => Mode switch { GameMode.Speed => 125, GameMode.SuperSpeed or GameMode.Insanity => 150, _ => 100 };

    /// <summary>The melody of the item, which has the track and the picture.</summary>
    internal Annotation? Song { get; init; }

    /// <summary>What is laid out: the drill, else the item.</summary>
    internal Annotation? Piece { get; init; }
}
