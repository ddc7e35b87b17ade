using Quenta.Content;

namespace Quenta.Foundation;

/// <summary>
/// What to play next, and how. Make a new one for every choice, so that nothing remains of the last. The game derives the rules of
/// its runs from it.
/// </summary>
public sealed record Choice
{
    /// <summary>A song, its chords, an exercise, a lesson or a trainer.</summary>
    public Annotation? Item { get; init; }

    /// <summary>The drill to play; null for the whole item.</summary>
    public string? DrillId { get; init; }

    public PlayMode PlayMode { get; init; }

    public PlayType PlayType { get; init; }

    public SongType SongType { get; init; }

    /// <summary>The item is an exercise: its drills lead to the next exercise, not to a song.</summary>
    public bool IsOnlyDrills { get; init; }

    /// <summary>The pages of a lesson, or the content of a training.</summary>
    public Learn? Learn { get; init; }

    public GameMode Mode { get; init; }

    /// <summary>Set by the player during the game; until then the mode decides.</summary>
    public bool? HidesNotes { get; init; }

    /// <summary>Set by the player during the game; until then the mode decides.</summary>
    public bool? IsSurvival { get; init; }

    /// <summary>Set by the player during the game; until then the piece decides.</summary>
    public bool? HasMetronome { get; init; }

    /// <summary>The player tries out the on-screen guitar, without a piece.</summary>
    public bool IsFreePlay { get; init; }

    /// <summary>The player chose it on the course map.</summary>
    public bool IsOfCourse { get; init; }

    /// <summary>The player is following the course, and continues with its next step at the end.</summary>
    public bool LetsGo { get; init; }

    /// <summary>The challenge that becomes the player's current one on the course after the first result in it; otherwise empty.</summary>
    public string ChallengeId { get; init; } = "";

    public bool IsByHeart => HidesNotes ?? Mode is GameMode.Memory or GameMode.Insanity;

    public bool IsMastery => IsSurvival ?? Mode == GameMode.Mastery;

    /// <summary>Percentage of the sheet's tempo.</summary>
    public int TargetTempo => Mode switch { GameMode.Speed => 125, GameMode.SuperSpeed or GameMode.Insanity => 150, _ => 100 };

    /// <summary>The item's melody, which has the track and the picture.</summary>
    internal Annotation? Song { get; init; }

    /// <summary>The sheet to play: the drill's, or else the item's.</summary>
    internal Annotation? Piece { get; init; }
}
