using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Content;

/// <summary>
/// What the two catalogue files hold, and what is derived from them: broken-chord copies of the chord exercises, their
/// drum backings, and the exercises of the progression trainers.
/// </summary>
public sealed class Catalogue
{
    // The loops that play along with the progressions.
    private static readonly string[] DrumIds = Enumerable.Range(1430, 47).Select(number => $"song.{number}.annotation.0").ToArray();

    private const string ChordDrumsId = "song.2813.annotation.0";

    private readonly Lazy<HashSet<string>> _unsuitable;

    public Catalogue(AnnotationList annotations, ListSongsResponse songs)
    {
        Songs = songs;
        foreach (var annotation in annotations.Values) Add(annotation);
        AddBrokenChords();
        AddProgressions(LearnControllerData.chordProgressionAnnotationsRaw, ProgressionGenerator.makeChordProgressionAnnotationFromId);
        AddProgressions(LearnControllerData.arpeggioProgressionAnnotationsRaw, ProgressionGenerator.makeArpeggioProgressionAnnotationFromId);
        AddChordDrums();
        ListSongAnnotations();
        _unsuitable = new Lazy<HashSet<string>>(FindUnsuitable);
    }

    /// <summary>Every item by id.</summary>
    public Dictionary<string, Annotation> Annotations { get; } = [];

    /// <summary>The melodies and rhythm twins of the songs.</summary>
    public Dictionary<string, Annotation> SongAnnotations { get; } = [];

    public ListSongsResponse Songs { get; }

    /// <summary>What cannot be played on the virtual guitar: ids of items, not of drills. The first request looks at all the music.</summary>
    public HashSet<string> Unsuitable => _unsuitable.Value;

    /// <summary>How many derived items could not be made.</summary>
    public int hasFailedLoadCount { get; private set; }

    /// <summary>
    /// Reads both files, and tells how far it has come, up to 1. It throws when a file is missing or damaged. Any thread can
    /// do it, but not the main one: it takes a while.
    /// </summary>
    public static Catalogue Read(Action<float>? progress = null)
    {
        var songs = Task.Run(() => Read<ListSongsResponse>(CatalogueFile.Songs));
        progress?.Invoke(.1f);
        var annotations = Read<AnnotationList>(CatalogueFile.Annotations);
        progress?.Invoke(.7f);
        var catalogue = new Catalogue(annotations, songs.GetAwaiter().GetResult());
        progress?.Invoke(1);
        return catalogue;
    }

    private static T Read<T>(string name)
    {
        using var file = Device.Assets.Open($"{PathsInfo.songsListPath}/{name}");
        return CatalogueFile.Read<T>(file);
    }

    private void Add(Annotation annotation) => Annotations[annotation.Id] = annotation;

    private void AddBrokenChords()
    {
        var exercises = LearnControllerData.chordTrainingLevelAnnotationsRaw.SelectMany(ids => ids).ToHashSet();
        var chords = Annotations.Values.Where(annotation => exercises.Contains(APIClient.GetParentAnnotaionIdFromDrillAnnotationId(annotation.Id)));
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
                    AddCopy(DrumIds[Random.Shared.Next(DrumIds.Length)], APIClient.getDrumTrackId(id));
                });
            }
    }

    // Only the last drill of a chord exercise is played with drums.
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

    private string LastDrill(string id) => Annotations[Annotations[id].GetDrillIds()[^1]].Id;

    private void AddCopy(string id, string newId)
    {
        var copy = Annotations[id].Clone();
        copy.Id = newId;
        Add(copy);
    }

    private void ListSongAnnotations()
    {
        foreach (var annotation in Songs.Songs.SelectMany(song => song.Annotations))
        {
            SongAnnotations[annotation.Id] = annotation;
            var twinId = APIClient.RhythmTwinId(annotation.Id);
            if (Annotations.TryGetValue(twinId, out var twin)) SongAnnotations[twinId] = twin;
        }
    }

    private HashSet<string> FindUnsuitable()
    {
        // One drill that cannot be played spoils its item, and a song its rhythm twin.
        var items = Annotations.Values.AsParallel().Where(annotation => !VirtualGuitar.checkIsSuitableForVg(annotation))
            .Select(annotation => APIClient.GetParentAnnotaionIdFromDrillAnnotationId(annotation.Id));
        var songs = Songs.Songs.SelectMany(song => song.Annotations).AsParallel().Where(annotation => !VirtualGuitar.checkIsSuitableForVg(annotation))
            .SelectMany(annotation => new[] { annotation.Id, APIClient.RhythmTwinId(annotation.Id) });
        return [.. items, .. songs];
    }

    private void Attempt(string id, Action make)
    {
        try
        {
            make();
        }
        catch (Exception error)
        {
            // One missing loop can fail thousands of them: the first says enough.
            if (hasFailedLoadCount++ == 0) ErrorLog.Write($"{id} lacks what it is made from, and others may too", error);
        }
    }
}
