namespace Quenta.Foundation;

/// <summary>One exercise of a trainer run, or one level of a trainer.</summary>
public sealed class TrainingTableCellInfo
{
    public int level;

    /// <summary>For a level of progressions: how many of the required ones the player has completed.</summary>
    public int completedCount;

    /// <summary>How close the player came to passing the exercise, in percent.</summary>
    public int reached;

    public string challengeName = "";
    public string challengeParentAnnotationId = "";
    public TrainingType trainingType;
    public bool isChecked;

    public bool completed;
    public bool memorized;
    public bool playedByEar;
    public int improviseSeconds;
}
