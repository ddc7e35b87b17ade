using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Game;

/// <summary>What was trained, row by row, and which of it the player wants to train again. Progressions have a row for each level.</summary>
public sealed class TrainingRows
{
    private readonly bool _isByLevel;
    private readonly GameMode _mode;

    public TrainingRows(TrainingGameOverInfo result)
    {
        _mode = result.Mode;
        Type = (LearnType)(result.resultCellInfo.trainingType + (int)LearnType.ChordsTraining);
        _isByLevel = TrainerLevels.IsProgression(Type);
        Rows = [.. _isByLevel ? Levels(result.tableCellInfos) : Exercises(result.tableCellInfos)];
    }

    public LearnType Type { get; }

    public IReadOnlyList<TrainingTableCellInfo> Rows { get; }

    public int Ticked => Rows.Count(row => row.isChecked);

    public int Done => Rows.Count(IsDone);

    /// <summary>In the mode that was trained.</summary>
    public bool IsDone(TrainingTableCellInfo row) => _mode == GameMode.PlayByEar ? row.playedByEar : _mode == GameMode.Memory ? row.memorized : row.completed;

    /// <summary>Ticks a row, and all others of the same exercise.</summary>
    public void Toggle(TrainingTableCellInfo row)
    {
        var isChecked = !row.isChecked;
        foreach (var other in Rows.Where(other => other == row || (!_isByLevel && other.challengeParentAnnotationId == row.challengeParentAnnotationId))) other.isChecked = isChecked;
    }

    /// <summary>Ticks all, or none when all are.</summary>
    public void ToggleAll()
    {
        var isChecked = Ticked < Rows.Count;
        foreach (var row in Rows) row.isChecked = isChecked;
    }

    /// <summary>The same trainer with what is ticked; it chooses itself where nothing is.</summary>
    public Learn Again()
    {
        var ticked = Rows.Where(row => row.isChecked).ToList();
        return _isByLevel
            ? TrainerItem.Of(Type).ToLearn(levels: [.. ticked.Select(row => row.level)])
            : TrainerItem.Of(Type).ToLearn([.. ticked.Select(row => row.challengeParentAnnotationId).Distinct()]);
    }

    /// <summary>Of neighbouring results of one exercise the last one counts.</summary>
    private static IEnumerable<TrainingTableCellInfo> Exercises(TrainingTableCellInfo[] results) =>
        results.Where((row, index) => index == results.Length - 1 || results[index + 1].challengeParentAnnotationId != row.challengeParentAnnotationId);

    private static IEnumerable<TrainingTableCellInfo> Levels(TrainingTableCellInfo[] results) => results.GroupBy(row => row.level).OrderBy(level => level.Key).Select(level => new TrainingTableCellInfo
    {
        level = level.Key, challengeName = $"{Localized.String("ACHIEVEMENTS_LEVEL", "Level")} {level.Key}",
        trainingType = level.Last().trainingType, challengeParentAnnotationId = level.Last().challengeParentAnnotationId,
        totalCount = level.Count(), completedCount = level.Count(row => row.completed), memorizedCount = level.Count(row => row.memorized), playedByEarCount = level.Count(row => row.playedByEar),
        completed = level.Any(row => row.completed), memorized = level.Any(row => row.memorized), playedByEar = level.Any(row => row.playedByEar),
    });
}
