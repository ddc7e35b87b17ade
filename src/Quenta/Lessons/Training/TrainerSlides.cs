using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>Turns an exercise into the pages that train it: first its notes or chords on the neck, then a game with them.</summary>
internal static class TrainerSlides
{
    private const int FirstLevelWithTwoNotes = 5;

    /// <param name="type">The trainer.</param>
    /// <param name="mode">How it trains.</param>
    /// <param name="choice">The exercise.</param>
    /// <param name="shift">Frets, and strings, by which it is moved from where it is written.</param>
    public static List<LearnSlide> Of(LearnType type, GameMode mode, ExerciseChoice choice, (int Strings, int Frets) shift)
    {
        var exercise = APIClientSingleton.Instance.GetAnnotationById(choice.Id);
        var drills = exercise.GetDrillIds();
        var hasClosingGame = type is LearnType.ChordsTraining or LearnType.ScalesTraining;
        // Who plays a melody, a progression or by ear finds the notes in the game itself.
        var isPrepared = type is not LearnType.MelodyRiff && type <= LearnType.MelodyImprovise;
        List<LearnSlide> slides = [];
        foreach (var (index, drill) in drills.Index())
            if (isPrepared && (!hasClosingGame || index == drills.Length - 1))
                slides.Add(Play(type, drill, choice.Level, shift, isFinal: index == drills.Length - 1));

        if (TrainerLevels.IsRiff(type))
        {
            var riff = TrainerLevels.ScoreIdOf(type, choice.Id)!;
            // Progressions are named after their chords, and those are to be read on the neck.
            var name = TrainerLevels.IsProgression(type) ? "" : SongNameFormat.FromMusescoreName(exercise.Inline.DisplayName);
            slides.Add(mode == GameMode.Improvise
                ? Improvise(type, riff, TrainerLevels.IsProgression(type) || drills.Length == 0 ? riff : drills[^1], name, shift.Frets)
                : Game(riff, choice.Level, -shift.Frets));
        }
        else if (hasClosingGame && drills.Length > 0) slides.Add(Game(drills[^1], choice.Level));
        return slides;
    }

    private static LearnSlideInteractive Play(LearnType type, string drill, int level, (int Strings, int Frets) shift, bool isFinal) => new()
    {
        guitarConfig = new LearnGuitarConfig
        {
            notesAnnotationId = drill, infinity = true, earNotes = Math.Max(level - FirstLevelWithTwoNotes + 1, 0) + 1,
            // The hand learns a scale as a shape, and the ear chooses among a few notes.
            highlightPlayPattern = type is LearnType.ScalesTraining or LearnType.EarTraining, shiftStrings = shift.Strings, shiftNotes = shift.Frets, isFinalDrill = isFinal,
        },
        overrideLearnType = type switch { LearnType.RhythmImprovise => LearnType.ChordsTraining, LearnType.MelodyImprovise => LearnType.ScalesTraining, _ => LearnType.Default },
    };

    private static LearnSlideInteractive Improvise(LearnType type, string riff, string notes, string name, int frets) => new()
    {
        guitarConfig = new LearnGuitarConfig
        {
            notesAnnotationId = notes, riffAnnotationId = riff, showPitchNames = true, infinity = true, shiftNotes = frets,
        },
        overrideLearnType = type == LearnType.ChordIntervals || TrainerLevels.IsRhythm(type) ? LearnType.RhythmImprovise : LearnType.MelodyImprovise,
        title = name,
    };

    private static LearnSlideGame Game(string id, int level, int subFrets = 0) => new() { annotationId = id, difficulty = level, subFrets = subFrets };
}
