using Quenta.Content;
using Quenta.Foundation;
using Quenta.Ui;

namespace Quenta.Game;

/// <summary>The list of trained exercises, and the player's selection for the next training. For progressions, there is a row for each level.</summary>
public sealed class TrainingRows
{
    private readonly bool _isByLevel;
    private readonly GameMode _mode;

    public TrainingRows(TrainingGameOverInfo result)
    {
        _mode = result.Mode;
        Trainer = TrainerItem.Of(result.resultCellInfo.trainingType);
        _isByLevel = Trainer.IsProgression;
        Rows = [.. _isByLevel ? Levels(result.tableCellInfos) : Exercises(result.tableCellInfos)];
    }

    public TrainerItem Trainer { get; }

    public IReadOnlyList<TrainingTableCellInfo> Rows { get; }

    public int Ticked => Rows.Count(row => row.isChecked);

    /// <summary>
    /// The number of completed exercises or progressions in the list. Empty for improvising, because nobody can fail at that.
    /// </summary>
    public string Sum =>
        _mode == GameMode.Improvise ? ""
        : _isByLevel ? Share(Rows.Sum(row => row.completedCount), Rows.Count * TrainerLevels.ProgressionsOfLevel)
        : Share(Rows.Count(IsDone), Rows.Count);

    /// <summary>Whether the exercise is completed in the trained mode.</summary>
    public bool IsDone(TrainingTableCellInfo row) => _isByLevel ? row.completed : _mode == GameMode.PlayByEar ? row.playedByEar : _mode == GameMode.Memory ? row.memorized : row.completed;

    /// <summary>The progress in a level or an exercise that isn't completed, or the time spent improvising; otherwise empty.</summary>
    public string WayOf(TrainingTableCellInfo row) =>
        _mode == GameMode.Improvise ? row.improviseSeconds > 0 ? VadStringFormatter.TimeToMinutesAndSeconds(row.improviseSeconds) : ""
        : IsDone(row) ? ""
        : _isByLevel ? Share(row.completedCount, TrainerLevels.ProgressionsOfLevel)
        : row.reached > 0 ? VadStringFormatter.Percent(row.reached)
        : "";

    /// <summary>Selects or deselects a row, and all others of the same exercise.</summary>
    public void Toggle(TrainingTableCellInfo row)
    {
        var isChecked = !row.isChecked;
        foreach (var other in Rows.Where(other => other == row || (!_isByLevel && other.challengeParentAnnotationId == row.challengeParentAnnotationId))) other.isChecked = isChecked;
    }

    /// <summary>Selects all rows, or deselects them if all are selected.</summary>
    public void ToggleAll()
    {
        var isChecked = Ticked < Rows.Count;
        foreach (var row in Rows) row.isChecked = isChecked;
    }

    /// <summary>Creates a training with the same trainer and the selected rows. Without a selection, the trainer chooses.</summary>
    public Learn Again()
    {
        var ticked = Rows.Where(row => row.isChecked).ToList();
        return _isByLevel
            ? Trainer.ToLearn(levels: [.. ticked.Select(row => row.level)])
            : Trainer.ToLearn([.. ticked.Select(row => row.challengeParentAnnotationId).Distinct()]);
    }

    /// <summary>If an exercise has several results in a row, only the last one counts.</summary>
    private static IEnumerable<TrainingTableCellInfo> Exercises(TrainingTableCellInfo[] results) =>
        results.Where((row, index) => index == results.Length - 1 || results[index + 1].challengeParentAnnotationId != row.challengeParentAnnotationId);

    private static string Share(int done, int all) => $"{done} / {all}";

    private IEnumerable<TrainingTableCellInfo> Levels(TrainingTableCellInfo[] results) => results.GroupBy(row => row.level).OrderBy(level => level.Key).Select(level => new TrainingTableCellInfo
    {
        level = level.Key, challengeName = $"{Localized.String("ACHIEVEMENTS_LEVEL", "Level")} {level.Key}",
        trainingType = level.Last().trainingType, challengeParentAnnotationId = level.Last().challengeParentAnnotationId,
        completedCount = TrainerLevels.PassedOn(Trainer, level.Key, _mode), improviseSeconds = level.Sum(row => row.improviseSeconds),
        completed = _mode == GameMode.Improvise ? level.Any(row => row.completed) : TrainerLevels.PassedOn(Trainer, level.Key, _mode) == TrainerLevels.ProgressionsOfLevel,
    });
}
