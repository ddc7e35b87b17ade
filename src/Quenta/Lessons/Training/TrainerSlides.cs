using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>Turns an exercise into slides: first its notes or chords on the neck, then a game with them.</summary>
internal static class TrainerSlides
{
    private const int FirstLevelWithTwoNotes = 5;

    /// <param name="shift">The strings and frets by which the exercise is moved on the neck.</param>
    public static List<LearnSlide> Of(TrainerItem trainer, GameMode mode, ExerciseChoice choice, (int Strings, int Frets) shift)
    {
        var exercise = APIClientSingleton.Instance.GetAnnotationById(choice.Id);
        var drills = exercise.GetDrillIds();
        List<LearnSlide> slides = [];
        foreach (var (index, drill) in drills.Index())
            if (!trainer.StartsInGame && (trainer.Way != TrainerWay.Tempo || index == drills.Length - 1))
                slides.Add(Play(trainer, drill, choice.Level, shift, isFinal: index == drills.Length - 1));

        if (trainer.IsRiff)
        {
            var riff = trainer.ScoreIdOf(choice.Id)!;
            // Progressions are named after their chords, which the neck shows anyway.
            var name = trainer.IsProgression ? "" : SongNameFormat.FromMusescoreName(exercise.Inline.DisplayName);
            slides.Add(mode == GameMode.Improvise
                ? Improvise(trainer, riff, trainer.IsProgression || drills.Length == 0 ? riff : drills[^1], name, shift.Frets)
                : Game(riff, choice.Level, -shift.Frets));
        }
        else if (trainer.HasGame && drills.Length > 0) slides.Add(Game(drills[^1], choice.Level));
        return slides;
    }

    private static LearnSlideInteractive Play(TrainerItem trainer, string drill, int level, (int Strings, int Frets) shift, bool isFinal) => new()
    {
        guitarConfig = new LearnGuitarConfig
        {
            notesAnnotationId = drill, infinity = true, earNotes = Math.Max(level - FirstLevelWithTwoNotes + 1, 0) + 1,
            // Scales are learned as a pattern, and a note to find, by name or by ear, is one of a few.
            highlightPlayPattern = trainer.Type == LearnType.ScalesTraining || trainer.Way == TrainerWay.Search, shiftStrings = shift.Strings, shiftNotes = shift.Frets, isFinalDrill = isFinal,
        },
        // On the neck, a riff is learned like chords or a scale.
        overrideLearnType = !trainer.IsRiff ? trainer.Type : trainer.HasChords ? LearnType.ChordsTraining : LearnType.ScalesTraining,
    };

    private static LearnSlideInteractive Improvise(TrainerItem trainer, string riff, string notes, string name, int frets) => new()
    {
        guitarConfig = new LearnGuitarConfig
        {
            notesAnnotationId = notes, riffAnnotationId = riff, showPitchNames = true, infinity = true, shiftNotes = frets,
        },
        overrideLearnType = trainer.HasChords ? LearnType.RhythmImprovise : LearnType.MelodyImprovise,
        title = name,
    };

    private static LearnSlideGame Game(string id, int level, int subFrets = 0) => new() { annotationId = id, difficulty = level, subFrets = subFrets };
}
