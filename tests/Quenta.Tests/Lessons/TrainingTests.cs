using Quenta.Content;
using Quenta.Foundation;
using Quenta.Game;
using Quenta.Platform;

namespace Quenta.Tests.Lessons;

/// <summary>Trainings in the real game scene, with a player who does what is asked.</summary>
public class TrainingTests
{
    public static TheoryData<LearnType, bool> Trainers()
    {
        var data = new TheoryData<LearnType, bool>();
        foreach (var trainer in TrainerItem.All)
        {
            data.Add(trainer.Type, false);
            data.Add(trainer.Type, true);
        }
        return data;
    }

    [Theory, MemberData(nameof(Trainers))]
    public void A_training_goes_from_exercise_to_exercise_and_ends_in_its_results(LearnType type, bool isVirtual)
    {
        using var pupil = new Pupil(isVirtual: isVirtual);
        var errors = ErrorLog.Count;
        pupil.Open(TrainerItem.Of(type));
        var exercises = new HashSet<string>();
        Assert.True(pupil.LearnUntil(() =>
        {
            if (pupil.Trainer!.Exercise.Id.Length > 0) exercises.Add(pupil.Trainer.Exercise.Id);
            return exercises.Count == 3;
        }, 900), $"Stands still at exercise {exercises.Count}, page {pupil.Page?.GetType().Name}");

        pupil.Leave();
        Assert.True(pupil.Stage.RunUntil(() => VadSceneManager.GetScene(VadScene.GameOverTraining) is not null, 20));
        var results = new TrainingRows(GameInfo.trainingGameOverInfo);
        Assert.NotEmpty(results.Rows);
        Assert.Equal(type, results.Type);
        Assert.All(results.Rows, row => Assert.NotEmpty(row.challengeName));
        Assert.Equal(errors, ErrorLog.Count);
    }
}
