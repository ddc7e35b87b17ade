using Quenta.Foundation;
using Quenta.Platform;

namespace Quenta.Content;

/// <summary>What the two catalogue files hold, and the <see cref="TrainerExercises"/> derived from them.</summary>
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

    /// <summary>What cannot be played on the virtual guitar: ids of items, not of drills. The first request looks at all the music.</summary>
    public HashSet<string> Unsuitable => _unsuitable.Value;

    /// <summary>How many derived items could not be made.</summary>
    public int hasFailedLoadCount { get; internal set; }

    /// <summary>
    /// Reads both files, and tells how far it has come, up to 1. It throws when a file is missing or damaged. Any thread can
    /// do it, but not the main one: it takes a while.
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

    /// <summary>Needs less memory from then on. It takes a moment, on any thread.</summary>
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
            // The list says what there is to play; most scores stand in the other file alone.
            if (annotation.Inline.rehrs.IsEmpty && Annotations.TryGetValue(annotation.Id, out var item)) annotation.Inline = item.Inline;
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
}
