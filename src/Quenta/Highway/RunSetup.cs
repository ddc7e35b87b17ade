using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Highway;

/// <summary>
/// What is played, on what, and by which rules. It is settled before a run begins, and all that takes part reads it here. When
/// the player switches an option on the way, the run is handed another one.
/// </summary>
public sealed record RunSetup
{
    /// <summary>What is laid out: a song, one of its drills, or an exercise.</summary>
    public Annotation Piece { get; init; } = new();

    /// <summary>The song that the piece belongs to, which has the name and the picture.</summary>
    public Annotation Song { get; init; } = new();

    public PlayerInstrument Instrument { get; init; } = new();

    public PlayMode Mode { get; init; }

    /// <summary>The piece is heard first, and then played in a loop.</summary>
    public bool IsRiff { get; init; }

    /// <summary>A drill that belongs to no song.</summary>
    public bool IsExercise { get; init; }

    /// <summary>The notes wait for the player and help him, and the sound counts as heard at once.</summary>
    public bool IsInstantPause { get; init; }

    /// <summary>Only the strongest note can be heard, as lessons on single notes want it.</summary>
    public bool HearsSingleNotes { get; init; }

    /// <summary>It is played on a page of a lesson, which lets the piece be heard first if it wants to.</summary>
    public bool IsLesson { get; init; }

    public bool IsByHeart { get; init; }

    public bool IsByEar { get; init; }

    /// <summary>Hardly a note may be missed.</summary>
    public bool IsMastery { get; init; }

    /// <summary>Percent of the sheet's tempo at which the piece counts as passed: 100, at speed 125, at super speed 150.</summary>
    public int TargetTempo { get; init; } = 100;

    public int StartTempo { get; init; } = 100;

    /// <summary>The way of mastering the piece that all this comes down to.</summary>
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

    public bool HasMetronome { get; init; }

    /// <summary>A ball hops from note to note.</summary>
    public bool HasBall { get; init; } = true;

    public bool HasTimingLine { get; init; } = true;

    /// <summary>Only the player's own track is heard.</summary>
    public bool IsMusicMuted { get; init; }

    /// <summary>Seconds from playing a sample until it leaves the loudspeaker.</summary>
    public float OutputDelay { get; init; } = .025f;

    /// <summary>Seconds from a sound until its detection.</summary>
    public float InputDelay { get; init; } = .175f;

    /// <summary>From a note of the player until the program knows of it.</summary>
    public float DetectionDelay => IsInstantPause || Instrument.IsOnScreen ? 0 : InputDelay;

    /// <summary>From playing a sample to detecting the player's answer to it.</summary>
    public float OutputToInputDelay => IsInstantPause ? 0 : OutputDelay + DetectionDelay;

    /// <summary>The player may set the tempo: in riffs, except for a few first lessons.</summary>
    public bool CanChooseSpeed => IsRiff && !Rules.HasFixedSpeed;

    /// <summary>A recorded band has one tempo, and accompanies guitars.</summary>
    public bool HasBand => TargetTempo == 100 && Instrument.Kind == Foundation.Instrument.Guitar;

    /// <summary>The highway does not wait for the player: notes are looked for ahead of the next one too.</summary>
    public bool RunsOn => Mode == PlayMode.Play || IsRiff;
}
