namespace Quenta.Content;

/// <summary>An item with its drills, as far as the player has come with them.</summary>
public sealed partial class AnnotationInfo
{
    public string annotationId = "";

    /// <summary>Progress is measured by the drills alone.</summary>
    public bool onlyDrills;

    public bool hasRhythmChords;
    public bool hasDrumTrack;
    public DrillInfo[] drills = [];
}

public sealed partial class DrillInfo
{
    public string annotationId = "";

    /// <summary>Done in any way of playing.</summary>
    public bool isCompleted;

    public bool isCompletedMastery;
    public bool isCompletedMemory;
    public bool isCompletedSpeed;
    public bool isCompletedSuperSpeed;

    /// <summary>By heart and at super speed.</summary>
    public bool isCompletedInsanity;

    public string title = "";
    public int index;
}
