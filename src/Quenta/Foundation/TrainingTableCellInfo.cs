namespace Quenta.Foundation;

/// <summary>One exercise of a trainer run, or one level of a trainer.</summary>
public sealed class TrainingTableCellInfo
{
    public int level;
    public int bpm;

    /// <summary>For a level of progressions: how many of the required ones the player has completed.</summary>
    public int completedCount;

    public int bpmTarget;

    /// <summary>How close the player came to passing the exercise, in percent.</summary>
    public int reached;

    /// <summary>How much the tempo has risen in this run.</summary>
    public int addedBPM;

    public string challengeName = "";
    public string challengeParentAnnotationId = "";
    public TrainingType trainingType;
    public bool isChecked;

    /// <summary>1 when mastered, 2 when perfected.</summary>
    public int masteryLevel;

    public bool completed;
    public bool memorized;
    public bool playedByEar;
    public int improviseSeconds;
}
