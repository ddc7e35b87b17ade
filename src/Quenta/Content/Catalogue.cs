using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Content;

/// <summary>The content of the two catalogue files, with the <see cref="TrainerExercises"/> derived from them.</summary>
public sealed class Catalogue
{
    private readonly Lazy<HashSet<string>> _unsuitable;
    private FileText[] _texts = [];

    public Catalogue(AnnotationList annotations, ListSongsResponse songs)
    {
        Songs = songs;
        foreach (var annotation in annotations.Values) Annotations[annotation.Id] = annotation;
        ListSongAnnotations();
        _unsuitable = new Lazy<HashSet<string>>(FindUnsuitable);
    }

    /// <summary>Every item by id.</summary>
    public Dictionary<string, Annotation> Annotations { get; } = [];

    /// <summary>The melodies and rhythm twins of the songs.</summary>
    public Dictionary<string, Annotation> SongAnnotations { get; } = [];

    public ListSongsResponse Songs { get; }

    /// <summary>Ids of items that can't be played on the virtual guitar, without their drills. The first request checks all the music.</summary>
    public HashSet<string> Unsuitable => _unsuitable.Value;

    /// <summary>How many derived items couldn't be created.</summary>
    public int hasFailedLoadCount { get; internal set; }

    /// <summary>
    /// Reads both files, and reports its progress, from 0 to 1. Throws if a file is missing or damaged. Don't call it on the main
    /// thread: it takes a while.
    /// </summary>
    public static Catalogue Read(Action<float>? progress = null)
    {
        FileText scores, scoresOfSongs = null!;
        var songs = Task.Run(() => Read<ListSongsResponse>(CatalogueFile.Songs, out scoresOfSongs));
        progress?.Invoke(.1f);
        var annotations = Read<AnnotationList>(CatalogueFile.Annotations, out scores);
        progress?.Invoke(.7f);
        var catalogue = new Catalogue(annotations, songs.GetAwaiter().GetResult());
        catalogue._texts = [scores, scoresOfSongs];
        new TrainerExercises(catalogue).Add();
        progress?.Invoke(1);
        return catalogue;
    }

    /// <summary>Reduces the memory that the catalogue needs. It takes a moment, on any thread.</summary>
    public void Pack()
    {
        foreach (var text in _texts) text.Pack();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    private static T Read<T>(string name, out FileText scores)
    {
        using var file = Device.Assets.Open($"{PathsInfo.songsListPath}/{name}");
        return CatalogueFile.Read<T>(file, out scores);
    }

    private void ListSongAnnotations()
    {
        foreach (var annotation in Songs.Songs.SelectMany(song => song.Annotations))
        {
            // The song list says what there is to play; most scores are only in the other file.
            if (annotation.Inline.rehrs.IsEmpty && Annotations.TryGetValue(annotation.Id, out var item)) annotation.Inline = item.Inline;
            SongAnnotations[annotation.Id] = annotation;
            var twinId = APIClient.RhythmTwinId(annotation.Id);
            if (Annotations.TryGetValue(twinId, out var twin)) SongAnnotations[twinId] = twin;
        }
    }

    private HashSet<string> FindUnsuitable()
    {
        // One unplayable drill makes its item unsuitable, and an unplayable song its rhythm twin.
        var items = Annotations.Values.AsParallel().Where(annotation => !VirtualGuitar.checkIsSuitableForVg(annotation))
            .Select(annotation => APIClient.GetParentAnnotaionIdFromDrillAnnotationId(annotation.Id));
        var songs = Songs.Songs.SelectMany(song => song.Annotations).AsParallel().Where(annotation => !VirtualGuitar.checkIsSuitableForVg(annotation))
            .SelectMany(annotation => new[] { annotation.Id, APIClient.RhythmTwinId(annotation.Id) });
        return [.. items, .. songs];
    }
}
