using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Highway;

/// <summary>Turns the player's choice in the menu into the setup of a run. The game reads only the setup.</summary>
public static class ChosenRun
{
    private const int BelowTarget = 50;
    private const int HeadStart = 20;

    /// <summary>The setup for the chosen piece.</summary>
    public static RunSetup SetUp()
    {
        var piece = GameInfo.activeAnnotation!;
        var rules = SongRules.Of(piece.Id);
        var isExercise = GameInfo.playMode == PlayMode.Drill && GameInfo.isOnlyDrills;
        // The notes of an exercise wait for the player, unless it has a rhythm.
        var isRiff = isExercise ? !rules.Waits && APIClientSingleton.Instance.hasRhythmTrack(piece.Id) : GameInfo.playMode != PlayMode.Play;
        var setup = Ways() with { Piece = piece, Song = GameInfo.songAnnotation!, Rules = rules, IsExercise = isExercise, IsRiff = isRiff };
        return setup with { StartTempo = StartTempoOf(setup) };
    }

    /// <summary>Only the instrument and the way of playing, which don't depend on the piece.</summary>
    public static RunSetup Ways() => Ways(GameInfo.choice);

    public static RunSetup Ways(Choice choice) => new()
    {
        Instrument = GameInfo.instrument,
        Mode = choice.PlayMode,
        IsByHeart = choice.IsByHeart,
        IsByEar = choice.Mode == GameMode.PlayByEar,
        IsMastery = choice.IsMastery,
        TargetTempo = choice.TargetTempo,
        HasMetronome = choice.HasMetronome,
        HasBall = VadPlayerPrefs.HasBallEnabled(),
        HasTimingLine = VadPlayerPrefs.HasTimingLineEnabled(),
        IsMusicMuted = VadPlayerPrefs.HasMusicMuted(),
        OutputDelay = GameInfo.outputDelay,
        InputDelay = GameInfo.inputDelay,
    };

    /// <summary>Drills on a real instrument start slowly, except by heart or by ear, because the player then already knows the piece.</summary>
    private static int StartTempoOf(RunSetup setup)
    {
        var climbs = setup is { Mode: PlayMode.Drill, IsRiff: true, Instrument.IsOnScreen: false, IsByHeart: false, IsByEar: false, Rules.HasFullTempo: false };
        return climbs ? setup.TargetTempo - BelowTarget + (setup.Rules.HasEasyCharge ? HeadStart : 0) : setup.TargetTempo;
    }
}
