using Quenta.Platform;

namespace Quenta.Content;

/// <summary>
/// Exercises for the trainers that aren't in the catalogue's files: broken-chord versions of the chord exercises, their drum
/// tracks, and chord and arpeggio progressions.
/// </summary>
internal sealed class TrainerExercises(Catalogue catalogue)
{
    // The drum loops for the progressions.
    private static readonly string[] DrumIds = Enumerable.Range(1430, 47).Select(number => $"song.{number}.annotation.0").ToArray();

    private const string ChordDrumsId = "song.2813.annotation.0";

    /// <summary>Creates all of them, and adds them to the catalogue.</summary>
    public void Add()
    {
        AddBrokenChords();
        AddProgressions(LearnControllerData.chordProgressionAnnotationsRaw, ProgressionGenerator.makeChordProgressionAnnotationFromId);
        AddProgressions(LearnControllerData.arpeggioProgressionAnnotationsRaw, ProgressionGenerator.makeArpeggioProgressionAnnotationFromId);
        AddChordDrums();
    }

    private void Add(Annotation annotation) => catalogue.Annotations[annotation.Id] = annotation;

    private void AddBrokenChords()
    {
        var exercises = LearnControllerData.chordTrainingLevelAnnotationsRaw.SelectMany(ids => ids).ToHashSet();
        var chords = catalogue.Annotations.Values.Where(annotation => exercises.Contains(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(annotation.Id)));
        foreach (var annotation in chords.ToList()) Add(MakeBrokenChordsAnnotation(annotation));
    }

    private static Annotation MakeBrokenChordsAnnotation(Annotation annotation)
    {
        var copy = annotation.Clone(deep: true);
        copy.Id = copy.Inline.Id = BrokenChords(annotation.Id);
        if (copy.Ann != null) copy.Ann.Href = BrokenChords(copy.Ann.Href);
        return copy;
    }

    private static string BrokenChords(string id) => id.Replace("song.", "song.bc-");

    private void AddProgressions(string[][] levels, Func<string, int, Annotation> make)
    {
        foreach (var (index, ids) in levels.Index())
            foreach (var id in ids)
            {
                Attempt(id, () =>
                {
                    var exercise = make(id, index + 1);
                    exercise.Difficulty = index + 1;
                    Add(exercise);
                    AddCopy(DrumIds[Device.Random.Next(DrumIds.Length)], APIClient.getDrumTrackId(id));
                });
            }
    }

    // Only the last drill of a chord exercise has drums.
    private void AddChordDrums()
    {
        foreach (var id in LearnControllerData.chordTrainingLevelAnnotationsRaw.SelectMany(ids => ids))
        {
            Attempt(id, () =>
            {
                AddCopy(ChordDrumsId, APIClient.getDrumTrackId(LastDrill(id)));
                AddCopy(ChordDrumsId, APIClient.getDrumTrackId(LastDrill(BrokenChords(id))));
            });
        }
    }

    private string LastDrill(string id) => catalogue.Annotations[catalogue.Annotations[id].GetDrillIds()[^1]].Id;

    private void AddCopy(string id, string newId)
    {
        var copy = catalogue.Annotations[id].Clone();
        copy.Id = newId;
        Add(copy);
    }

    private void Attempt(string id, Action make)
    {
        try
        {
            make();
        }
        catch (Exception error)
        {
            // One missing loop can break thousands of exercises, so only the first error is logged.
            if (catalogue.hasFailedLoadCount++ == 0) ErrorLog.Write($"{id} lacks what it is made from, and others may too", error);
        }
    }
}
