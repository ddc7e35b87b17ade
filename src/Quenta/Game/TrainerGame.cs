using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;
using Quenta.Platform;

namespace Quenta.Game;

/// <summary>The games at the end of a trainer's exercises: chords to strum, a scale, or a riff, all with the band.</summary>
internal static class TrainerGame
{
    /// <summary>Seconds the player has for each tempo before the trainer moves on to another exercise.</summary>
    public const double LongestAttempt = 150;

    private const int SlowStart = 60;
    private const int SlowStartAtSpeed = 75;
    private const int FullTempo = 100;

    /// <summary>Creates the setup of a game.</summary>
    /// <param name="ways">The chosen instrument and mode.</param>
    public static RunSetup SetUp(RunSetup ways, LearnSlideGame slide, TrainerItem trainer)
    {
        var piece = APIClientSingleton.Instance.GetAnnotationById(slide.annotationId);
        // Progressions have no name but their chords, which would give them away to players who listen.
        var named = trainer.IsProgression ? ways : ways.Named(RichText.Plain(trainer.NameOf(slide.annotationId, ways.GameMode)));
        var setup = named with
        {
            Piece = piece,
            Mode = PlayMode.Play,
            IsRiff = true,
            IsLesson = false,
            StartTempo = ways.TargetTempo,
            Rules = SongRules.Of(slide.annotationId),
            Layout = new RunLayout { SubFrets = slide.subFrets, FixedDrums = trainer.Type != LearnType.ScalesTraining, ForcePrehear = true },
        };
        if (trainer.IsRiff) return setup;

        // A speed challenge of the course has more difficult strumming, and starts faster.
        var faster = ways.TargetTempo > 125 ? 2 : ways.TargetTempo > FullTempo ? 1 : 0;
        var isFast = ways.Instrument.IsOnScreen || ways.IsByHeart || (trainer.HasChords && faster == 2);
        return setup with
        {
            StartTempo = isFast ? FullTempo : trainer.HasChords && faster == 1 ? SlowStartAtSpeed : SlowStart,
            Layout = setup.Layout with
            {
                Training = trainer.HasChords ? TrainingPlay.Chords : TrainingPlay.Scales,
                TrainingLevel = trainer.HasChords ? slide.difficulty + faster + 1 : 0,
                Pattern = NotesParser.GeneratePlayPatternRandomNumber(),
            },
        };
    }
}
