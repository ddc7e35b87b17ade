using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Highway;

/// <summary>
/// The piece, the instrument and the rules of a run. It is set before the run starts, and everything in the game reads it here. If the
/// player changes an option during the run, a new setup replaces this one.
/// </summary>
public sealed record RunSetup
{
    /// <summary>The piece to play: a song, one of its drills, or an exercise.</summary>
    public Annotation Piece { get; init; } = new();

    /// <summary>The song that the piece belongs to, with its name and picture.</summary>
    public Annotation Song { get; init; } = new();

    public PlayerInstrument Instrument { get; init; } = new();

    public PlayMode Mode { get; init; }

    /// <summary>The player listens to the piece first, and then plays it in a loop.</summary>
    public bool IsRiff { get; init; }

    /// <summary>A drill that doesn't belong to a song.</summary>
    public bool IsExercise { get; init; }

    /// <summary>The notes wait for the player and offer help, and detection delays are ignored.</summary>
    public bool IsInstantPause { get; init; }

    /// <summary>Detect only the strongest note, for lessons on single notes.</summary>
    public bool HearsSingleNotes { get; init; }

    /// <summary>The run is part of a lesson, which decides whether the player listens first.</summary>
    public bool IsLesson { get; init; }

    public bool IsByHeart { get; init; }

    public bool IsByEar { get; init; }

    /// <summary>The player may miss hardly any note. In songs, early and late notes count as well.</summary>
    public bool IsMastery { get; init; }

    /// <summary>The tempo for passing the piece, in percent of the written one: 100, or 125 at speed, or 150 at super speed.</summary>
    public int TargetTempo { get; init; } = 100;

    public int StartTempo { get; init; } = 100;

    /// <summary>The game mode that results from these options.</summary>
    public GameMode GameMode =>
        (IsByHeart || IsByEar) && TargetTempo == 150 ? GameMode.Insanity
        : IsByEar ? GameMode.PlayByEar
        : IsByHeart ? GameMode.Memory
        : TargetTempo == 150 ? GameMode.SuperSpeed
        : TargetTempo == 125 ? GameMode.Speed
        : IsMastery ? GameMode.Mastery
        : GameMode.Normal;

    public SongRules Rules { get; init; } = SongRules.None;

    public RunLayout Layout { get; init; } = new();

    public bool HidesFingers { get; init; }

    /// <summary>Null if the player hasn't chosen. A piece without drums then gets a metronome when it is laid out.</summary>
    public bool? HasMetronome { get; init; }

    /// <summary>Show a ball that hops from note to note.</summary>
    public bool HasBall { get; init; } = true;

    public bool HasTimingLine { get; init; } = true;

    /// <summary>Play only the player's own track.</summary>
    public bool IsMusicMuted { get; init; }

    /// <summary>Seconds between playing a sample and hearing it from the loudspeaker.</summary>
    public float OutputDelay { get; init; } = .025f;

    /// <summary>Seconds between a sound and its detection.</summary>
    public float InputDelay { get; init; } = .175f;

    /// <summary>Seconds between the player's note and its detection.</summary>
    public float DetectionDelay => IsInstantPause || Instrument.IsOnScreen ? 0 : InputDelay;

    /// <summary>Seconds between playing a sample and detecting the player's response to it.</summary>
    public float OutputToInputDelay => IsInstantPause ? 0 : OutputDelay + DetectionDelay;

    /// <summary>The player can change the tempo: in riffs, except for some of the first lessons.</summary>
    public bool CanChooseSpeed => IsRiff && !Rules.HasFixedSpeed;

    /// <summary>The recorded band plays at only one tempo, and only with guitars.</summary>
    public bool HasBand => TargetTempo == 100 && Instrument.Kind == Foundation.Instrument.Guitar;

    /// <summary>The highway doesn't wait for the player, so notes after the next one can be played, too.</summary>
    public bool RunsOn => Mode == PlayMode.Play || IsRiff;

    /// <summary>The same setup, with another name for the song.</summary>
    public RunSetup Named(string name)
    {
        var song = Song.Clone();
        song.DisplyName = name;
        return this with { Song = song };
    }
}
