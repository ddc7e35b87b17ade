/*
 * Rebuilds the trainers' level tables from the raw ones, and writes level, name and tempo into the
 * catalogue's annotations on the way. Run sends the tables through Prepare with a function that
 * names an exercise and, for some, a test that counts only on the virtual guitar. Prepare leaves
 * its input arrays alone, so a later run can start from the full raw lists. TrainerExercises must
 * have filled the catalogue first, or the progressions count as missing.
 */
using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>
/// Gives the trainers' exercises the names, levels and tempos that belong to their place in the tables, and removes exercises that
/// the current guitar can't play from the tables.
/// </summary>
internal sealed class TrainerSetup(Catalogue catalogue)
{
    private const int WidestStretch = 5;

    public void Run()
    {
        LearnControllerData.chordTrainingLevelAnnotations = Prepare(LearnControllerData.chordTrainingLevelAnnotationsRaw, (exercise, level) =>
        {
            // Level 4 gives 1.2 * 1.2 * 80 - 50 = 65, and level 5 gives 88. Without the virtual
            // guitar the target stays at 60, whatever the starting tempo.
            var tempo = level > 3 ? (int)(Math.Pow(1.2, level - 2) * 80 - 50) : 60;
            SetTempo(exercise, tempo, GameInfo.isVirtualGuitarMode ? tempo : 60);
            return string.Join(" ", LastDrill(exercise).Inline.GetChordProgression());
        });
        Prepare(LearnControllerData.scalesTrainingLevelAnnotations, (exercise, level) =>
        {
            // Level 4 gives 56 and level 6 gives 98. The steeper base makes level 7 137 instead of
            // 125.
            var tempo = level > 3 ? (int)(Math.Pow(level > 6 ? 1.22 : 1.2, level - 3) * 80 - 40) : 45;
            SetTempo(exercise, tempo, tempo);
            return ScaleName.Shown(LastDrill(exercise).GetMusicSheetInfo(false).firstRehearsalName);
        });

        LearnControllerData.earTrainingLevelAnnotations =
            Prepare(LearnControllerData.earTrainingLevelAnnotationsRaw, IntervalNames, IsNarrow);
        LearnControllerData.notesIntervalTrainingLevelAnnotations =
            Prepare(LearnControllerData.notesIntervalTrainingLevelAnnotationsRaw, IntervalNames, IsNarrow);
        LearnControllerData.notesMemoryTrainingLevelAnnotations =
            Prepare(LearnControllerData.notesMemoryTrainingLevelAnnotationsRaw, NoteNames, IsNarrow);

        // The rhythm twin must be playable too, because it holds the chords and stores the
        // results.
        LearnControllerData.rhythmRiffAnnotations = Prepare(LearnControllerData.rhythmRiffAnnotationsRaw, RiffName,
            exercise => !catalogue.Unsuitable.Contains(exercise.Id) && !catalogue.Unsuitable.Contains(APIClient.RhythmTwinId(exercise.Id)));
        LearnControllerData.melodyRiffAnnotations = Prepare(LearnControllerData.melodyRiffAnnotationsRaw, RiffName,
            exercise => !catalogue.Unsuitable.Contains(exercise.Id));

        LearnControllerData.chordProgressionAnnotations =
            Prepare(LearnControllerData.chordProgressionAnnotationsRaw, ChordNames, FitsFretboard);
        LearnControllerData.arpeggioProgressionAnnotations =
            Prepare(LearnControllerData.arpeggioProgressionAnnotationsRaw, ChordNames, FitsFretboard);
    }

    /// <summary>
    /// A level that loses all its exercises stays as an empty array, so later levels keep their
    /// numbers. The ToArray calls run the filter, and with it the changes to the exercises, right
    /// here and only once.
    /// </summary>
    private string[][] Prepare(string[][] levels, Func<Annotation, int, string> name, Predicate<Annotation>? fitsVirtualGuitar = null) =>
        levels.Select((ids, index) => ids.Where(id =>
        {
            if (!catalogue.Annotations.TryGetValue(id, out var exercise))
            {
                MissingItems.Note(id);
                return false;
            }
            exercise.Difficulty = index + 1;
            exercise.Inline.DisplayName = name(exercise, index + 1);
            return !GameInfo.isVirtualGuitarMode || fitsVirtualGuitar is null || fitsVirtualGuitar(exercise);
        }).ToArray()).ToArray();

    /// <summary>
    /// Only the first measure of the first rehearsal gets the tempo. The target is stored even for
    /// a drill that the catalogue lacks.
    /// </summary>
    private void SetTempo(Annotation exercise, int tempo, int target)
    {
        foreach (var id in exercise.GetDrillIds().Prepend(exercise.Id))
        {
            LearnControllerData.targetBpmMap[id] = target;
            if (catalogue.Annotations.GetValueOrDefault(id)?.Inline.Rehearsals is [{ Measures: [var first, ..] }, ..]) first.Tempo = tempo;
        }
    }

    private string IntervalNames(Annotation exercise, int level) => LastDrill(exercise).GetMusicSheetInfo(intervalsAsNoteNames: false).intervals;

    private string NoteNames(Annotation exercise, int level) => LastDrill(exercise).GetMusicSheetInfo(intervalsAsNoteNames: true).intervals;

    private static string ChordNames(Annotation exercise, int level) => string.Join(" - ", exercise.Inline.GetChordProgression());

    private string RiffName(Annotation exercise, int level)
    {
        var name = exercise.Inline.DisplayName;
        if (name.Contains(".mscx")) name = SongNameFormat.FromMusescoreName(name);
        // Prepare changes just the exercise itself, so its twin gets the same level and name here.
        if (catalogue.Annotations.TryGetValue(APIClient.RhythmTwinId(exercise.Id), out var twin))
        {
            twin.Difficulty = level;
            twin.Inline.DisplayName = name;
        }
        return name;
    }

    /// <summary>
    /// Frets 3 to 8 are 5 apart and pass; 3 to 9 don't.
    /// </summary>
    private bool IsNarrow(Annotation exercise) => FretWidth(LastDrill(exercise)) <= WidestStretch;

    private bool FitsFretboard(Annotation exercise) =>
        !catalogue.Unsuitable.Contains(exercise.Id) && FretWidth(exercise) < GameInfo.vgFretCount - 1;

    private static int FretWidth(Annotation exercise)
    {
        var (lowest, highest) = exercise.GetMinAndMaxFret();
        return highest - lowest;
    }

    /// <summary>
    /// Falls back to the exercise itself if it has no drills or the last one isn't in the
    /// catalogue.
    /// </summary>
    private Annotation LastDrill(Annotation exercise) =>
        exercise.GetDrillIds() is [.., var last] && catalogue.Annotations.TryGetValue(last, out var drill) ? drill : exercise;
}
