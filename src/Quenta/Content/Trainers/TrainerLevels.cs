using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>
/// The player's level in a trainer, from 0 to 9. It depends on the number of completed exercises; those of higher levels count
/// more.
/// </summary>
public static class TrainerLevels
{
    private const int Highest = 9;

    /// <summary>A level never requires more exercises than this.</summary>
    private const int MostExercises = 5;

    /// <summary>A player completes a level with this many progressions, on any days.</summary>
    public const int ProgressionsOfLevel = 3;

    private const int HighestProgression = 10;
    private const int Passed = 100;
    private const int TimeToImprovise = 120;
    private const int ChordTempo = 60;

    public static bool IsCompleted(TrainerItem trainer, string exercise, GameMode mode)
    {
        if (trainer.ScoreIdOf(exercise) is not { } id) return false;
        var score = VadPlayerPrefs.GetAnnotationScoreNew(id, false);
        if (trainer.IsRiff)
            return mode switch
            {
                GameMode.PlayByEar => score.ear >= Passed,
                // A player who can play it by ear also knows it from memory.
                GameMode.Memory => score.mem >= Passed || score.ear >= Passed,
                GameMode.Improvise => score.imp >= TimeToImprovise && score.play >= Passed,
                _ => score.play >= Passed,
            };
        return score.bpm > 0 && score.bpm >= (trainer is { Way: TrainerWay.Tempo, HasChords: true } ? ChordTempo : score.tBpm);
    }

    public static int Of(TrainerItem trainer, GameMode mode)
    {
        if (trainer.IsProgression && mode != GameMode.Improvise)
            return Enumerable.Range(1, HighestProgression).LastOrDefault(level => IsLevelPassed(trainer, level, mode));
        return Reached(trainer.Levels(mode).Select(level => level.Count(exercise => IsCompleted(trainer, exercise, mode))).ToArray());
    }

    /// <summary>For a progression trainer, whole levels are stored as results.</summary>
    public static bool IsLevelPassed(TrainerItem trainer, int level, GameMode mode)
    {
        var score = VadPlayerPrefs.GetAnnotationScoreNew(trainer.LevelId(level), false);
        return (mode == GameMode.Memory ? score.mem : mode == GameMode.PlayByEar ? score.ear : score.play) >= Passed;
    }

    /// <summary>How many of the progressions required for a level the player has completed.</summary>
    public static int PassedOn(TrainerItem trainer, int level, GameMode mode) =>
        IsLevelPassed(trainer, level, mode) ? ProgressionsOfLevel : trainer.Levels(mode)[level - 1].Distinct().Where(id => IsCompleted(trainer, id, mode)).Take(ProgressionsOfLevel).Count();

    /// <summary>A completed exercise counts once for its own level, and once more for each level further down.</summary>
    /// <param name="completed">How many exercises are completed on each level, from 1 on.</param>
    public static int Reached(IReadOnlyList<int> completed) => Enumerable.Range(1, Highest)
        .LastOrDefault(level => completed.Skip(level - 1).Select((count, above) => count * (above + 1)).Sum() >= Math.Min(level, MostExercises));
}
