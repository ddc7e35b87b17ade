namespace Quenta.Content;

/// <summary>
/// The exercises of each trainer by level; the first list is level 1, which is empty. A raw table has all exercises, the other
/// table only those that the current guitar can play.
/// </summary>
public static class LearnControllerData
{
    public static string[][] chordTrainingLevelAnnotationsRaw => TrainerTables.All["chordTrainingLevelAnnotations"];
    public static string[][] notesMemoryTrainingLevelAnnotationsRaw => TrainerTables.All["notesMemoryTrainingLevelAnnotations"];
    public static string[][] notesIntervalTrainingLevelAnnotationsRaw => TrainerTables.All["notesIntervalTrainingLevelAnnotations"];
    public static string[][] earTrainingLevelAnnotationsRaw => TrainerTables.All["earTrainingLevelAnnotations"];
    public static string[][] rhythmRiffAnnotationsRaw => TrainerTables.All["rhythmRiffAnnotations"];
    public static string[][] melodyRiffAnnotationsRaw => TrainerTables.All["melodyRiffAnnotations"];
    public static string[][] chordProgressionAnnotationsRaw => TrainerTables.All["chordProgressionAnnotations"];
    public static string[][] arpeggioProgressionAnnotationsRaw => TrainerTables.All["arpeggioProgressionAnnotations"];
    public static string[][] scalesTrainingLevelAnnotations => TrainerTables.All["scalesTrainingLevelAnnotations"];

    public static string[][] chordTrainingLevelAnnotations { get => field ?? chordTrainingLevelAnnotationsRaw; set; }
    public static string[][] notesMemoryTrainingLevelAnnotations { get => field ?? notesMemoryTrainingLevelAnnotationsRaw; set; }
    public static string[][] notesIntervalTrainingLevelAnnotations { get => field ?? notesIntervalTrainingLevelAnnotationsRaw; set; }
    public static string[][] earTrainingLevelAnnotations { get => field ?? earTrainingLevelAnnotationsRaw; set; }
    public static string[][] rhythmRiffAnnotations { get => field ?? rhythmRiffAnnotationsRaw; set; }
    public static string[][] melodyRiffAnnotations { get => field ?? melodyRiffAnnotationsRaw; set; }
    public static string[][] chordProgressionAnnotations { get => field ?? chordProgressionAnnotationsRaw; set; }
    public static string[][] arpeggioProgressionAnnotations { get => field ?? arpeggioProgressionAnnotationsRaw; set; }

    /// <summary>The tables that courses refer to.</summary>
    internal static string[][] Table(string name) => name switch
    {
        nameof(earTrainingLevelAnnotations) => earTrainingLevelAnnotations,
        nameof(notesMemoryTrainingLevelAnnotations) => notesMemoryTrainingLevelAnnotations,
        nameof(notesIntervalTrainingLevelAnnotations) => notesIntervalTrainingLevelAnnotations,
        _ => throw new ArgumentException("No course has the table " + name),
    };

    /// <summary>The target tempo by the id of an exercise or a drill.</summary>
    public static readonly Dictionary<string, int> targetBpmMap = [];

    /// <summary>Prepares the exercises and tables for the current guitar. It runs at every start, after the catalogue is loaded.</summary>
    public static void trimTrainingAnnotationsForGuitarMode(Catalogue catalogue) =>
        new TrainerSetup(catalogue).Run();
}
