using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>All exercises of a trainer with the player's best results, for the page that shows what was trained.</summary>
public static class TrainingTable
{
    private const int Passed = 100;
    private const int Mastered = 19000;
    private const int Perfected = 19500;

    public static TrainingGameOverInfo Of(LearnType type, GameMode mode)
    {
        var trainingType = (TrainingType)Math.Max(0, (int)type - (int)LearnType.ChordsTraining);
        var rows = TrainerLevels.TableOf(type, mode).Index().SelectMany(level => level.Item.Select(id => Row(type, mode, id, level.Index + 1, trainingType))).OfType<TrainingTableCellInfo>();
        return new TrainingGameOverInfo(new TrainingResultCellInfo { trainingType = trainingType }, [.. rows]) { showLetsGo = false, Mode = mode };
    }

    /// <summary>What the results call an exercise: its chords, its scale, its notes.</summary>
    /// <param name="id">The exercise, or the drill that stands for it.</param>
    public static string NameOf(LearnType type, string id, GameMode mode)
    {
        var piece = APIClientSingleton.Instance.allAnnotationsMap[id];
        return type switch
        {
            LearnType.ChordsTraining => string.Join(" ", piece.Inline.GetChordProgression()),
            LearnType.ScalesTraining => ScaleName.Shown(piece.GetMusicSheetInfo(false).firstRehearsalName),
            LearnType.NotesMemoryTraining when mode != GameMode.Intervals => piece.GetMusicSheetInfo(true).intervals,
            // Side by side, I and II look like III.
            LearnType.NotesMemoryTraining or LearnType.EarTraining => piece.GetMusicSheetInfo(false).intervals.Replace(" ", " – "),
            LearnType.ChordIntervals or LearnType.ArpeggioIntervals => SongNameFormat.FromMusescoreProgressionName(piece.Inline.DisplayName),
            _ => SongNameFormat.FromMusescoreName(piece.Inline.DisplayName),
        };
    }

    /// <summary>None for what the trainer doesn't use.</summary>
    private static TrainingTableCellInfo? Row(LearnType type, GameMode mode, string id, int level, TrainingType trainingType)
    {
        if (TrainerLevels.ScoreIdOf(type, id) is not { } scored || !APIClientSingleton.Instance.allAnnotationsMap.ContainsKey(scored)) return null;
        var score = VadPlayerPrefs.GetAnnotationScoreNew(scored, false);
        return new TrainingTableCellInfo
        {
            level = level, trainingType = trainingType, challengeParentAnnotationId = id,
            // Progressions are shown level by level.
            challengeName = TrainerLevels.IsProgression(type) ? "" : NameOf(type, scored, mode),
            bpm = TrainerLevels.IsRiff(type) ? score.play : score.bpm, bpmTarget = Passed,
            completed = TrainerLevels.IsCompleted(type, id, mode == GameMode.Improvise ? mode : GameMode.Normal),
            memorized = score.mem >= Passed, playedByEar = score.ear >= Passed, improviseSeconds = score.imp,
            masteryLevel = score.score >= Perfected ? 2 : score.score >= Mastered ? 1 : 0,
        };
    }
}
