using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Highway;

/// <summary>Settles what was chosen in the menu. After that nobody asks the menu's choice again.</summary>
public static class ChosenRun
{
    private const int BelowTarget = 50;
    private const int HeadStart = 20;

    /// <summary>The chosen piece, as it is to be played.</summary>
    public static RunSetup SetUp()
    {
        var piece = GameInfo.activeAnnotation!;
        var rules = SongRules.Of(piece.Id);
        var isExercise = GameInfo.playMode == PlayMode.Drill && GameInfo.isOnlyDrills;
        // The notes of an exercise wait for the player, unless it has a rhythm to keep.
        var isRiff = isExercise ? !rules.Waits && APIClientSingleton.Instance.hasRhythmTrack(piece.Id) : GameInfo.playMode != PlayMode.Play;
        var setup = Ways() with { Piece = piece, Song = GameInfo.songAnnotation!, Rules = rules, IsExercise = isExercise, IsRiff = isRiff };
        return setup with { StartTempo = StartTempoOf(setup) };
    }

    /// <summary>Instrument and way of playing alone, as they hold for any piece.</summary>
    public static RunSetup Ways() => Ways(GameInfo.choice);

    public static RunSetup Ways(Choice choice) => new()
    {
        Instrument = GameInfo.instrument,
        Mode = choice.PlayMode,
        IsByHeart = choice.IsByHeart,
        IsByEar = choice.Mode == GameMode.PlayByEar,
        IsMastery = choice.IsMastery,
        TargetTempo = choice.TargetTempo,
        HasMetronome = choice.HasMetronome == true,
        HasBall = VadPlayerPrefs.HasBallEnabled(),
        HasTimingLine = VadPlayerPrefs.HasTimingLineEnabled(),
        IsMusicMuted = VadPlayerPrefs.HasMusicMuted(),
        OutputDelay = GameInfo.outputDelay,
        InputDelay = GameInfo.inputDelay,
    };

    /// <summary>Drills on a real instrument begin slowly. Who plays by heart or by ear knows the piece already.</summary>
    private static int StartTempoOf(RunSetup setup)
    {
        var climbs = setup is { Mode: PlayMode.Drill, IsRiff: true, Instrument.IsOnScreen: false, IsByHeart: false, IsByEar: false, Rules.HasFullTempo: false };
        return climbs ? setup.TargetTempo - BelowTarget + (setup.Rules.HasEasyCharge ? HeadStart : 0) : setup.TargetTempo;
    }
}
