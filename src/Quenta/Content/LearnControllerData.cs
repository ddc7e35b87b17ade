namespace Quenta.Content;

/// <summary>
/// The exercises of each trainer by level; the first list is level 1, which is empty. A raw table holds all of them, its
/// twin those that the current guitar can play.
/// </summary>
public static class LearnControllerData
{
    public static readonly string[][] chordTrainingLevelAnnotationsRaw = TrainerTables.All["chordTrainingLevelAnnotations"];
    public static readonly string[][] notesMemoryTrainingLevelAnnotationsRaw = TrainerTables.All["notesMemoryTrainingLevelAnnotations"];
    public static readonly string[][] notesIntervalTrainingLevelAnnotationsRaw = TrainerTables.All["notesIntervalTrainingLevelAnnotations"];
    public static readonly string[][] earTrainingLevelAnnotationsRaw = TrainerTables.All["earTrainingLevelAnnotations"];
    public static readonly string[][] rhythmRiffAnnotationsRaw = TrainerTables.All["rhythmRiffAnnotations"];
    public static readonly string[][] melodyRiffAnnotationsRaw = TrainerTables.All["melodyRiffAnnotations"];
    public static readonly string[][] chordProgressionAnnotationsRaw = TrainerTables.All["chordProgressionAnnotations"];
    public static readonly string[][] arpeggioProgressionAnnotationsRaw = TrainerTables.All["arpeggioProgressionAnnotations"];
    public static readonly string[][] scalesTrainingLevelAnnotations = TrainerTables.All["scalesTrainingLevelAnnotations"];

    public static string[][] chordTrainingLevelAnnotations = chordTrainingLevelAnnotationsRaw;
    public static string[][] notesMemoryTrainingLevelAnnotations = notesMemoryTrainingLevelAnnotationsRaw;
    public static string[][] notesIntervalTrainingLevelAnnotations = notesIntervalTrainingLevelAnnotationsRaw;
    public static string[][] earTrainingLevelAnnotations = earTrainingLevelAnnotationsRaw;
    public static string[][] rhythmRiffAnnotations = rhythmRiffAnnotationsRaw;
    public static string[][] melodyRiffAnnotations = melodyRiffAnnotationsRaw;
    public static string[][] chordProgressionAnnotations = chordProgressionAnnotationsRaw;
    public static string[][] arpeggioProgressionAnnotations = arpeggioProgressionAnnotationsRaw;

    /// <summary>The tables that courses refer to.</summary>
    internal static string[][] Table(string name) => name switch
    {
        nameof(earTrainingLevelAnnotations) => earTrainingLevelAnnotations,
        nameof(notesMemoryTrainingLevelAnnotations) => notesMemoryTrainingLevelAnnotations,
        nameof(notesIntervalTrainingLevelAnnotations) => notesIntervalTrainingLevelAnnotations,
        _ => throw new ArgumentException("No course has the table " + name),
    };

    /// <summary>The tempo to reach, by the id of an exercise or a drill.</summary>
    public static readonly Dictionary<string, int> targetBpmMap = [];

    /// <summary>Prepares the exercises and tables for the current guitar. It runs at every start, once the catalogue is there.</summary>
    public static void trimTrainingAnnotationsForGuitarMode(Catalogue catalogue) =>
        new TrainerSetup(catalogue).Run();
}
