using Quenta.Content;
using Quenta.CourseMap;
using Quenta.Highway;

namespace Quenta.Menu;

/// <summary>What is heard of something before it is started: a recording, or the notes of a piece where there is none.</summary>
public sealed record Sample(Annotation Piece)
{
    /// <summary>Progressions are written around this fret, and trained in every key below.</summary>
    private const int WrittenAt = 12;

    /// <summary>Name of the recording; none for that of the piece.</summary>
    public string? Recording { get; init; }

    /// <summary>Chords are heard in strokes, and scales in time, as they are trained.</summary>
    public TrainingPlay Training { get; init; }

    /// <summary>How hard the strokes are.</summary>
    public int Level { get; init; }

    /// <summary>The drums go on as long as the notes.</summary>
    public bool FillsDrums { get; init; }

    /// <summary>All notes are lowered by so many frets.</summary>
    public int SubFrets { get; init; }

    /// <summary>The exercise with which a trainer goes on in a step of the course. Notes to find on the neck are given away by nothing.</summary>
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
                var piece = catalogue.GetAnnotationById(Random.Shared.GetItems(progressions, 1)[0]);
                return new Sample(piece) { FillsDrums = true, SubFrets = Math.Min(Random.Shared.Next(WrittenAt) + 1, piece.GetMinAndMaxFret().Lowest) };
            default:
                return null;
        }
    }
}
