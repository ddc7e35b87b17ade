using Quenta.Content;
using Quenta.Foundation;

namespace Quenta.Lessons;

/// <summary>Turns an exercise into the pages that train it: first its notes or chords on the neck, then a game with them.</summary>
internal static class TrainerSlides
{
    /// <summary>Marks a game that ends with the charge, not after so many notes.</summary>
    public const int PlaysUntilCharged = 1000001;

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
                ? Improvise(type, riff, TrainerLevels.IsProgression(type) || drills.Length == 0 ? riff : drills[^1], name, choice.Level, shift.Frets)
                : Game(riff, name, choice, -shift.Frets, noteHits: 0));
        }
        else if (hasClosingGame && drills.Length > 0) slides.Add(Game(drills[^1], TrainingTable.NameOf(type, drills[^1], mode), choice, 0, PlaysUntilCharged));
        return slides;
    }

    private static LearnSlideInteractive Play(LearnType type, string drill, int level, (int Strings, int Frets) shift, bool isFinal) => new()
    {
        guitarConfig = new LearnGuitarConfig
        {
            notesAnnotationId = drill, infinity = true, hidePrevPattern = true, smallFretPosition = 0, earNotes = Math.Max(level - FirstLevelWithTwoNotes + 1, 0) + 1,
            // The hand learns a scale as a shape, and the ear chooses among a few notes.
            highlightPlayPattern = type is LearnType.ScalesTraining or LearnType.EarTraining, shiftStrings = shift.Strings, shiftNotes = shift.Frets, isFinalDrill = isFinal,
        },
        overrideLearnType = type switch { LearnType.RhythmImprovise => LearnType.ChordsTraining, LearnType.MelodyImprovise => LearnType.ScalesTraining, _ => LearnType.Default },
        difficulty = level,
    };

    private static LearnSlideInteractive Improvise(LearnType type, string riff, string notes, string name, int level, int frets) => new()
    {
        guitarConfig = new LearnGuitarConfig
        {
            notesAnnotationId = notes, riffAnnotationId = riff, showPitchNames = true, infinity = true, hidePrevPattern = true, shiftNotes = frets,
        },
        overrideLearnType = type == LearnType.ChordIntervals || TrainerLevels.IsRhythm(type) ? LearnType.RhythmImprovise : LearnType.MelodyImprovise,
        title = name,
        difficulty = level,
    };

    private static LearnSlideGame Game(string id, string name, ExerciseChoice choice, int subFrets, int noteHits) => new()
    {
        annotationId = id, challengeName = name, difficulty = choice.Level, patternIndex = choice.Place, subFrets = subFrets, noteHits = noteHits,
    };
}
