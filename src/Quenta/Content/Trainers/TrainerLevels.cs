using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>How good a player is at a trainer, from 0 to 9: many exercises of a level lift him onto it, and count for those below too.</summary>
public static class TrainerLevels
{
    public const string ChordProgressions = "chord_progressions_level.";
    public const string ArpeggioProgressions = "arpeggios_level.";

    private const int Highest = 9;

    /// <summary>So many exercises at the most are asked for a level.</summary>
    private const int MostExercises = 5;

    /// <summary>So many progressions make a level, on whichever days they were passed.</summary>
    public const int ProgressionsOfLevel = 3;

    private const int HighestProgression = 10;
    private const int Passed = 100;
    private const int TimeToImprovise = 120;
    private const int ChordTempo = 60;

    /// <summary>The trainer's exercises by level; none for a lesson.</summary>
    public static string[][] TableOf(LearnType type, GameMode mode = GameMode.Normal) => type switch
    {
        LearnType.ChordsTraining => LearnControllerData.chordTrainingLevelAnnotations,
        LearnType.ScalesTraining => LearnControllerData.scalesTrainingLevelAnnotations,
        LearnType.NotesMemoryTraining when mode == GameMode.Intervals => LearnControllerData.notesIntervalTrainingLevelAnnotations,
        LearnType.NotesMemoryTraining => LearnControllerData.notesMemoryTrainingLevelAnnotations,
        LearnType.EarTraining => LearnControllerData.earTrainingLevelAnnotations,
        LearnType.RhythmRiff or LearnType.RhythmImprovise or LearnType.RhythmRiffByEar => LearnControllerData.rhythmRiffAnnotations,
        LearnType.MelodyRiff or LearnType.MelodyImprovise or LearnType.MelodyRiffByEar => LearnControllerData.melodyRiffAnnotations,
        LearnType.ChordIntervals => LearnControllerData.chordProgressionAnnotations,
        LearnType.ArpeggioIntervals => LearnControllerData.arpeggioProgressionAnnotations,
        _ => [],
    };

    public static bool IsProgression(LearnType type) => type is LearnType.ChordIntervals or LearnType.ArpeggioIntervals;

    /// <summary>Riffs, improvisation and progressions: played on the highway to a band.</summary>
    public static bool IsRiff(LearnType type) => type > LearnType.EarTraining;

    /// <summary>Plays the chords of a piece, which stand in its rhythm twin.</summary>
    public static bool IsRhythm(LearnType type) => type is LearnType.RhythmRiff or LearnType.RhythmImprovise or LearnType.RhythmRiffByEar;

    /// <summary>What is stored when a level of a progression trainer was passed.</summary>
    public static string ProgressionId(LearnType type, int level) => (type == LearnType.ChordIntervals ? ChordProgressions : ArpeggioProgressions) + level;

    /// <summary>The id under which the results of an exercise lie: a drill's, the rhythm twin's, or its own.</summary>
    public static string? ScoreIdOf(LearnType type, string exercise)
    {
        if (IsRhythm(type)) return APIClient.RhythmTwinId(exercise);
        return IsRiff(type) ? exercise : DrillsOf(exercise) is [.., var last] ? last : null;
    }

    public static bool IsCompleted(LearnType type, string exercise, GameMode mode)
    {
        if (ScoreIdOf(type, exercise) is not { } id) return false;
        var score = VadPlayerPrefs.GetAnnotationScoreNew(id, false);
        if (IsRiff(type))
            return mode switch
            {
                GameMode.PlayByEar => score.ear >= Passed,
                // Who finds it by ear knows it by heart.
                GameMode.Memory => score.mem >= Passed || score.ear >= Passed,
                GameMode.Improvise => score.imp >= TimeToImprovise && score.play >= Passed,
                _ => score.play >= Passed,
            };
        return score.bpm > 0 && score.bpm >= (type == LearnType.ChordsTraining ? ChordTempo : score.tBpm);
    }

    public static int Of(LearnType type, GameMode mode)
    {
        if (IsProgression(type) && mode != GameMode.Improvise)
            return Enumerable.Range(1, HighestProgression).LastOrDefault(level => IsLevelPassed(type, level, mode));
        return Reached(TableOf(type, mode).Select(level => level.Count(exercise => IsCompleted(type, exercise, mode))).ToArray());
    }

    /// <summary>A level of a progression trainer counts as a whole.</summary>
    public static bool IsLevelPassed(LearnType type, int level, GameMode mode)
    {
        var score = VadPlayerPrefs.GetAnnotationScoreNew(ProgressionId(type, level), false);
        return (mode == GameMode.Memory ? score.mem : mode == GameMode.PlayByEar ? score.ear : score.play) >= Passed;
    }

    /// <summary>How many of the progressions that make a level the player has passed.</summary>
    public static int PassedOn(LearnType type, int level, GameMode mode) =>
        IsLevelPassed(type, level, mode) ? ProgressionsOfLevel : TableOf(type)[level - 1].Distinct().Where(id => IsCompleted(type, id, mode)).Take(ProgressionsOfLevel).Count();

    /// <summary>A completed exercise counts once for its own level, and once more for each level further down.</summary>
    /// <param name="completed">How many exercises are completed on each level, from 1 on.</param>
    public static int Reached(IReadOnlyList<int> completed) => Enumerable.Range(1, Highest)
        .LastOrDefault(level => completed.Skip(level - 1).Select((count, above) => count * (above + 1)).Sum() >= Math.Min(level, MostExercises));

    private static string[] DrillsOf(string exercise) => APIClientSingleton.Instance.allAnnotationsMap.GetValueOrDefault(exercise)?.GetDrillIds() ?? [];
}
