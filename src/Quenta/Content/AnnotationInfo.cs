using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>An item with its drills, as far as the player has come with them.</summary>
public sealed class AnnotationInfo
{
    public string annotationId = "";

    /// <summary>Progress is measured by the drills alone.</summary>
    public bool onlyDrills;

    public bool hasRhythmChords;
    public bool hasDrumTrack;
    public DrillInfo[] drills = [];

    public string[] DrillIds() => drills.Select(drill => drill.annotationId).ToArray();

    /// <summary>-1 when it is not among them.</summary>
    public int IndexOfDrill(string drillId) => Array.FindIndex(drills, drill => drill.annotationId == drillId);

    // How far the player has come is the place of the last drill done, from 1: those before it may have been left out.

    public int CompletedDrills() => LastPlace(drill => drill.isCompleted);

    public int CompletedSpeedDrills() => LastPlace(drill => drill.isCompletedSpeed);

    public int CompletedSuperSpeedDrills() => LastPlace(drill => drill.isCompletedSuperSpeed);

    /// <summary>As <see cref="CompletedDrills"/>, for the way of playing that is chosen now.</summary>
    public int CompletedDrillsForCurrentGameMode() => LastPlace(drill =>
        GameInfo.isMemory ? drill.isCompletedMemory
        : NavigationInfo.LetsGoSuperSpeed ? drill.isCompletedSuperSpeed
        : NavigationInfo.LetsGoSpeed ? drill.isCompletedSpeed
        : drill.isCompleted);

    /// <summary>Whether the last drill is done; true without drills.</summary>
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
