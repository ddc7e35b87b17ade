using static Quenta.Tester.LetsGoMode;

namespace Quenta.Tester;

/// <summary>All kinds of practice in mixed order, with a lesson after every few. After ten rounds it starts again.</summary>
public sealed class LetsGoModes
{
    public const int Rounds = 10;

    // In every group of five, a lesson comes before this one.
    private const int LessonEvery = 5;
    private const int LessonBefore = 3;

    private static readonly LetsGoMode[] Pool =
    [
        Melody2, Melody3, Melody4, Melody3, Melody4, Rhythm2, Rhythm3, Rhythm4, Rhythm3, Rhythm4,
        MelodyMastery, RhythmMastery, MelodySpeed, RhythmSpeed, MelodyMemory, RhythmMemory, MelodySuperSpeed, RhythmSuperSpeed, MelodyInsanity, RhythmInsanity,
        ChordsTraining, ScalesTraining, ChordsTraining, ScalesTraining, EarTraining, FretboardNotesTraining, FretboardIntervalTraining,
        RhythmRiff, MelodyRiff, MelodyRiffMemory, RhythmRiffMemory, MelodyImprovise, RhythmImprovise, MelodyRiffByEar, RhythmRiffByEar,
        ChordProgressions, ChordProgressionsMemory, ChordProgressionsByEar, ArpeggioProgressions, ArpeggioProgressionsMemory, ArpeggioProgressionsByEar,
    ];

    public LetsGoModes(Random random)
    {
        LetsGoMode[] mixed = [.. Pool];
        random.Shuffle(mixed);
        Round = [.. mixed.Index().SelectMany(mode => mode.Index % LessonEvery == LessonBefore ? new[] { LetsGoMode.Lessons, mode.Item } : [mode.Item])];
    }

    /// <summary>The items of one round.</summary>
    public IReadOnlyList<LetsGoMode> Round { get; }

    /// <summary>Index of the current item in all rounds; -1 before the first.</summary>
    public int Index { get; private set; } = -1;

    public LetsGoMode Next()
    {
        Index = (Index + 1) % (Rounds * Round.Count);
        return Round[Index % Round.Count];
    }
}
