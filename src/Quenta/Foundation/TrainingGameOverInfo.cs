namespace Quenta.Foundation;

/// <summary>The result of a trainer run.</summary>
public sealed class TrainingGameOverInfo(TrainingResultCellInfo resultCellInfo, TrainingTableCellInfo[] tableCellInfos)
{
    /// <summary>The mode of the run.</summary>
    public GameMode Mode { get; init; }

    public readonly TrainingResultCellInfo resultCellInfo = resultCellInfo;
    public readonly TrainingTableCellInfo[] tableCellInfos = tableCellInfos;

    public TrainingGameOverInfo() : this(new TrainingResultCellInfo(), [])
    {
    }
}
