using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Menu;

/// <summary>What a preview plays: a recording, or the notes of a piece if there is none.</summary>
public sealed record Sample(Annotation Piece)
{
    /// <summary>Name of the recording; null for that of the piece.</summary>
    public string? Recording { get; init; }

    /// <summary>Chords are strummed, and scales follow the beat, as in the training itself.</summary>
    public TrainingPlay Training { get; init; }

    /// <summary>The difficulty of the strumming.</summary>
    public int Level { get; init; }

    /// <summary>The drums continue until the last note.</summary>
    public bool FillsDrums { get; init; }

    /// <summary>Lowers all notes by this number of frets.</summary>
    public int SubFrets { get; init; }

    /// <summary>The next exercise of a trainer in a step of the course. Null if a preview would give away the notes to find.</summary>
    public static Sample? OfTrainer(TrainerItem trainer, HJChallenge step)
    {
        var next = step.ToTrain(trainer);
        var catalogue = APIClientSingleton.Instance;
        switch (trainer.Way)
        {
            case TrainerWay.Tempo when next.challengeIds is [var exercise, ..] && trainer.ScoreIdOf(exercise) is { } drill:
                return new Sample(catalogue.GetAnnotationById(drill)) { Training = trainer.HasChords ? TrainingPlay.Chords : TrainingPlay.Scales, Level = step.level, FillsDrums = trainer.HasChords };
            case TrainerWay.Riff when next.challengeIds is [var riff, ..]:
                return new Sample(catalogue.GetAnnotationById(riff));
            case TrainerWay.Progression when next.levels is [var level, ..] && trainer.Levels(step.Mode)[level - 1] is { Length: > 0 } progressions:
                var piece = catalogue.GetAnnotationById(Device.Random.GetItems(progressions, 1)[0]);
                return new Sample(piece) { FillsDrums = true, SubFrets = Math.Min(Device.Random.Next(ProgressionGenerator.Home) + 1, piece.GetMinAndMaxFret().Lowest) };
            default:
                return null;
        }
    }
}
