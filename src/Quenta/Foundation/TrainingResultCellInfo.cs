namespace Quenta.Foundation;

/// <summary>The summary of a trainer run.</summary>
public sealed class TrainingResultCellInfo
{
    public TrainingType trainingType;
    public int timeSeconds;
    public int playCount;
}
