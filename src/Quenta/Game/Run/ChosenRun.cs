using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>How the chosen piece is played. A riff is heard first, and then played in a loop that grows faster.</summary>
internal static class ChosenRun
{
    private const int BelowTarget = 50;
    private const int HeadStart = 20;

    /// <summary>Percent of the sheet's tempo at which a piece counts as passed.</summary>
    public static int TargetTempo => NavigationInfo.LetsGoSuperSpeed ? 150 : NavigationInfo.LetsGoSpeed ? 125 : 100;

    /// <summary>Drills on a real instrument begin slowly. Who plays by heart or by ear knows the piece already.</summary>
    public static int StartTempo
    {
        get
        {
            var climbs = GameInfo.playMode == PlayMode.Drill && GameInfo.isRiffMode && !GameInfo.isVirtualInstrument
                && !GameInfo.isMemory && !GameInfo.isPlayByEar && !GameInfo.isNoSlowChargeMode;
            return climbs ? TargetTempo - BelowTarget + (GameInfo.isEasyChargeMode ? HeadStart : 0) : TargetTempo;
        }
    }

    /// <summary>Settles what the highway and the score have to know of the way of playing.</summary>
    public static void ChooseMode()
    {
        var isDrill = GameInfo.playMode == PlayMode.Drill;
        GameInfo.isRiffMode = GameInfo.playMode == PlayMode.Practice || (isDrill && !GameInfo.isOnlyDrills);
        GameInfo.isExercise = isDrill && GameInfo.isOnlyDrills;
        // The notes of an exercise wait for the player, unless it has a rhythm to keep.
        if (GameInfo.isExercise && !GameInfo.isForcedPauseMode && APIClientSingleton.Instance.hasRhythmTrack(GameInfo.activeAnnotation!.Id)) GameInfo.isRiffMode = true;
        GameInfo.isRhythmMode = GameInfo.retired = false;
    }
}
