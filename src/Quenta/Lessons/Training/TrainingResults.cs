using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>The results of a training: saved at once to the player's progress, and listed at the end.</summary>
public sealed class TrainingResults(TrainerItem trainer, GameMode mode)
{
    private const int Passed = 100;
    private const int TempoToReach = 80;
    private const int UsualTempo = 60;

    private readonly List<TrainingTableCellInfo> _rows = [];
    private readonly List<StepWalk> _walks = [];
    private int _playsInGames;

    public IReadOnlyList<TrainingTableCellInfo> Rows => _rows;

    /// <summary>The number of notes and chords played.</summary>
    public int PlayCount => _playsInGames + _walks.Sum(walk => walk.Count);

    /// <summary>The count to display; 0 while improvising, because notes aren't counted there.</summary>
    public int ShownCount => mode == GameMode.Improvise ? 0 : PlayCount;

    /// <summary>Includes the notes that the player finds on the neck in <see cref="PlayCount"/>.</summary>
    public void Follow(StepWalk walk) => _walks.Add(walk);

    public void Count(int playsInGame) => _playsInGames += playsInGame;

    /// <summary>The player has found notes on the neck, by name or by ear.</summary>
    public void Found(ExerciseChoice exercise, string drill) =>
        Keep(exercise, new AnnotationScore { id = drill, bpm = Passed, tBpm = TempoToReach }, GameResult.Passed);

    /// <summary>The player has played chords or a scale in time.</summary>
    public void Played(ExerciseChoice exercise, string drill, GameResult game)
    {
        var target = LearnControllerData.targetBpmMap.GetValueOrDefault(drill, UsualTempo);
        var score = ScoreOf(drill, game.Reached);
        (score.bpm, score.tBpm) = (target * game.Tempo / 100, target);
        Keep(exercise, score, game);
    }

    /// <summary>The player has played a riff or a progression with the band.</summary>
    public void PlayedRiff(ExerciseChoice exercise, string riff, GameResult game)
    {
        Keep(exercise, ScoreOf(riff, game.Reached), game);
        if (trainer.IsProgression && game.IsCompleted) KeepLevel(exercise.Level);
    }

    /// <summary>Lists a failed exercise, too, so that the player can train it again.</summary>
    public void Failed(ExerciseChoice exercise, string id) => RowOf(exercise, id);

    public void Improvised(ExerciseChoice exercise, string riff, int seconds)
    {
        VadPlayerPrefs.PatchAnnotationScore(new AnnotationScore { id = riff, imp = seconds }, trainer.Activity(mode));
        var row = RowOf(exercise, riff);
        row.improviseSeconds += seconds;
        row.completed = TrainerLevels.IsCompleted(trainer, exercise.Id, mode);
    }

    /// <summary>Completes a level of a progression trainer.</summary>
    public void PassedLevel(int level)
    {
        if (!trainer.IsProgression || mode == GameMode.Improvise) return;
        VadPlayerPrefs.PatchAnnotationScore(ScoreOf(trainer.LevelId(level), Passed), AnnotationScoreType.None);
    }

    public TrainingGameOverInfo Sum(int seconds) =>
        new(new TrainingResultCellInfo { trainingType = trainer.ResultType, timeSeconds = seconds, playCount = ShownCount }, [.. _rows]) { Mode = mode };

    /// <summary>Completes the level in each mode with enough passed progressions, also from earlier days.</summary>
    private void KeepLevel(int level)
    {
        VadPlayerPrefs.PatchAnnotationScore(
            new AnnotationScore { id = trainer.LevelId(level), play = In(GameMode.Normal), mem = In(GameMode.Memory), ear = In(GameMode.PlayByEar) }, AnnotationScoreType.None);

        int In(GameMode way) => TrainerLevels.PassedOn(trainer, level, way) == TrainerLevels.ProgressionsOfLevel ? Passed : 0;
    }

    private AnnotationScore ScoreOf(string id, int score) => new()
    {
        id = id, play = score,
        mem = mode is GameMode.Memory or GameMode.PlayByEar ? score : 0, ear = mode == GameMode.PlayByEar ? score : 0,
        spd = mode is GameMode.Speed or GameMode.SuperSpeed ? score : 0, ssd = mode == GameMode.SuperSpeed ? score : 0,
    };

    private void Keep(ExerciseChoice exercise, AnnotationScore score, GameResult game)
    {
        var row = RowOf(exercise, score.id);
        row.reached = Math.Max(row.reached, game.Reached);
        row.completed |= game.IsCompleted;
        row.memorized |= score.mem >= Passed;
        row.playedByEar |= score.ear >= Passed;
        VadPlayerPrefs.PatchAnnotationScore(score, trainer.Activity(mode));
    }

    private TrainingTableCellInfo RowOf(ExerciseChoice exercise, string id)
    {
        if (_rows.Find(row => row.challengeParentAnnotationId == exercise.Id) is { } known) return known;
        var row = new TrainingTableCellInfo
        {
            level = exercise.Level, trainingType = trainer.ResultType, challengeParentAnnotationId = exercise.Id, challengeName = trainer.NameOf(id, mode),
        };
        _rows.Add(row);
        return row;
    }
}
