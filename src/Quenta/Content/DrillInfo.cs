/*
 * Holds a snapshot of the player's progress on one drill. Of reads the stored scores once and
 * turns them into flags, which don't follow later changes. Latest reads them again into a new
 * object, and IsCompletedIn picks the flag for a game mode.
 */
using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>One drill of an item, and the modes in which it is completed.</summary>
public sealed class DrillInfo
{
    public string annotationId = "";

    /// <summary>In any mode.</summary>
    public bool isCompleted;

    public bool isCompletedMastery;
    public bool isCompletedMemory;
    public bool isCompletedSpeed;
    public bool isCompletedSuperSpeed;

    /// <summary>From memory and at super speed.</summary>
    public bool isCompletedInsanity;

    public string title = "";
    public int index;

    /// <summary>
    /// Modes not listed use the general flag, so a drill completed only from memory also counts as
    /// completed there.
    /// </summary>
    public bool IsCompletedIn(GameMode mode) => mode switch
    {
        GameMode.Insanity => isCompletedInsanity,
        GameMode.Memory => isCompletedMemory,
        GameMode.Speed => isCompletedSpeed,
        GameMode.SuperSpeed => isCompletedSuperSpeed,
        GameMode.Mastery => isCompletedMastery,
        _ => isCompleted,
    };

    /// <summary>The same drill with the player's latest progress.</summary>
    public DrillInfo Latest()
    {
        var drill = Of(annotationId);
        // Of knows only the id and leaves the index at 0, so the position has to be carried over.
        drill.index = index;
        return drill;
    }

    internal static DrillInfo Of(string annotationId)
    {
        var score = VadPlayerPrefs.GetAnnotationScoreNew(annotationId, false);
        var drill = new DrillInfo
        {
            annotationId = annotationId,
            isCompletedMastery = Percent.IsFull(score.mstp, score.mst),
            isCompletedMemory = Percent.IsFull(score.memp, score.mem),
            isCompletedSuperSpeed = Percent.IsFull(score.ssdp, score.ssd),
            isCompletedSpeed = Percent.IsFull(score.spdp, score.spd, score.ssdp, score.ssd),
            isCompletedInsanity = Percent.IsFull(score.insp, score.ins),
        };
        // This must follow the initializer, because it builds on the flags set there. Super speed
        // has no term of its own: its scores already go into the speed flag.
        drill.isCompleted = Percent.IsFull(score.practice, score.play)
            || drill.isCompletedMastery || drill.isCompletedMemory || drill.isCompletedSpeed;
        return drill;
    }
}
