/*
 * Lists a trainer's exercises level by level, each with the scores stored for it. The levels from
 * the trainer decide the order, and an exercise that stands on two levels gives two rows.
 */
using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>All exercises of a trainer with the player's best results, for the page that lists them.</summary>
public static class TrainingTable
{
    private const int Passed = 100;

    public static TrainingGameOverInfo Of(TrainerItem trainer, GameMode mode)
    {
        // Index counts from 0, so 1 is added to get the level. OfType drops the nulls that Row
        // returns.
        var rows = trainer.Levels(mode).Index().SelectMany(level => level.Item.Select(id => Row(trainer, mode, id, level.Index + 1))).OfType<TrainingTableCellInfo>();
        return new TrainingGameOverInfo(new TrainingResultCellInfo { trainingType = trainer.ResultType }, [.. rows]) { Mode = mode };
    }

    /// <summary>Null if the trainer doesn't use this exercise.</summary>
    private static TrainingTableCellInfo? Row(TrainerItem trainer, GameMode mode, string id, int level)
    {
        if (trainer.ScoreIdOf(id) is not { } scored || !APIClientSingleton.Instance.allAnnotationsMap.ContainsKey(scored)) return null;
        var score = VadPlayerPrefs.GetAnnotationScoreNew(scored, false);
        // In memory and by-ear mode, completion is still judged by normal play, while the reached
        // score follows the mode: a riff with play 100 and mem 40 is completed with 40 reached.
        return new TrainingTableCellInfo
        {
            level = level, trainingType = trainer.ResultType, challengeParentAnnotationId = id,
            // Progressions are shown by level.
            challengeName = trainer.IsProgression ? "" : trainer.NameOf(scored, mode),
            completed = TrainerLevels.IsCompleted(trainer, id, mode == GameMode.Improvise ? mode : GameMode.Normal),
            reached = mode switch { GameMode.Memory => score.mem, GameMode.PlayByEar => score.ear, _ => score.play },
            memorized = score.mem >= Passed, playedByEar = score.ear >= Passed, improviseSeconds = score.imp,
        };
    }
}
