using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>An item with its drills, and the player's progress on them.</summary>
public sealed class AnnotationInfo
{
    public string annotationId = "";

    /// <summary>Progress is measured only by the drills.</summary>
    public bool onlyDrills;

    public bool hasRhythmChords;
    public bool hasDrumTrack;
    public DrillInfo[] drills = [];

    public string[] DrillIds() => drills.Select(drill => drill.annotationId).ToArray();

    /// <summary>-1 if the drill isn't in the list.</summary>
    public int IndexOfDrill(string drillId) => Array.FindIndex(drills, drill => drill.annotationId == drillId);

    // Progress is the position, from 1, of the last completed drill: earlier ones may have been skipped.

    public int CompletedDrills() => LastPlace(drill => drill.isCompleted);

    public int CompletedSpeedDrills() => LastPlace(drill => drill.isCompletedSpeed);

    public int CompletedSuperSpeedDrills() => LastPlace(drill => drill.isCompletedSuperSpeed);

    /// <summary>Like <see cref="CompletedDrills"/>, but for the current game mode.</summary>
    public int CompletedDrillsForCurrentGameMode() => LastPlace(drill =>
        GameInfo.isMemory ? drill.isCompletedMemory
        : NavigationInfo.LetsGoSuperSpeed ? drill.isCompletedSuperSpeed
        : NavigationInfo.LetsGoSpeed ? drill.isCompletedSpeed
        : drill.isCompleted);

    /// <summary>Whether the last drill is completed; true if there are no drills.</summary>
    public bool CompletedFinalDrill(bool useOtherModeUserData = false, bool speed = false, bool superSpeed = false)
    {
        if (drills.Length == 0) return true;
        var score = VadPlayerPrefs.GetAnnotationScoreNew(drills[^1].annotationId, useOtherModeUserData);
        return speed ? Percent.IsFull(score.spd, score.spdp, score.ssd, score.ssdp)
            : superSpeed ? Percent.IsFull(score.ssd, score.ssdp)
            : Percent.IsFull(score.practice, score.play);
    }

    private int LastPlace(Predicate<DrillInfo> isDone) => Array.FindLastIndex(drills, isDone) + 1;
}
