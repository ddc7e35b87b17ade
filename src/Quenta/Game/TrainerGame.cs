using Quenta.Content;
using Quenta.Foundation;
using Quenta.Highway;

namespace Quenta.Game;

/// <summary>The games in which an exercise of a trainer ends: its chords strummed, its scale run through, or a riff, all to the band.</summary>
internal static class TrainerGame
{
    /// <summary>Seconds after which the trainer goes on with something easier.</summary>
    public const double LongestGame = 150;

    private const int SlowStart = 60;
    private const int SlowStartAtSpeed = 75;
    private const int FullTempo = 100;

    /// <summary>Exercises of this kind end in a game.</summary>
    public static bool Ends(LearnType type) => TrainerLevels.IsRiff(type) || type is LearnType.ChordsTraining or LearnType.ScalesTraining;

    /// <summary>What is played, and by which rules.</summary>
    /// <param name="ways">Instrument and mode, as chosen.</param>
    public static RunSetup SetUp(RunSetup ways, LearnSlideGame slide, LearnType type)
    {
        var piece = APIClientSingleton.Instance.GetAnnotationById(slide.annotationId);
        var setup = ways with
        {
            Piece = piece,
            Mode = PlayMode.Play,
            IsRiff = true,
            IsLesson = false,
            TargetTempo = FullTempo,
            StartTempo = FullTempo,
            Rules = SongRules.Of(slide.annotationId),
            Layout = new RunLayout { SubFrets = slide.subFrets, FixedDrums = type != LearnType.ScalesTraining },
        };
        // What is to be played by heart or by ear has to be seen or heard before.
        if (TrainerLevels.IsRiff(type)) return setup with { Layout = setup.Layout with { ForcePrehear = ways.IsByHeart || ways.IsByEar } };

        // A speed challenge of the course asks for harder strokes, and starts faster.
        var faster = ways.TargetTempo > 125 ? 2 : ways.TargetTempo > FullTempo ? 1 : 0;
        var isFast = ways.Instrument.IsOnScreen || ways.IsByHeart || (type == LearnType.ChordsTraining && faster == 2);
        return setup with
        {
            StartTempo = isFast ? FullTempo : type == LearnType.ChordsTraining && faster == 1 ? SlowStartAtSpeed : SlowStart,
            Layout = setup.Layout with
            {
                Training = type == LearnType.ChordsTraining ? TrainingPlay.Chords : TrainingPlay.Scales,
                TrainingLevel = type == LearnType.ChordsTraining ? slide.difficulty + faster + 1 : 0,
                Pattern = NotesParser.GeneratePlayPatternRandomNumber(),
                ForcePrehear = true,
            },
        };
    }
}
