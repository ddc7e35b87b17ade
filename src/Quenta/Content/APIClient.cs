using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>
/// The catalogue: everything that can be played, with the player's progress. It returns copies, which share the scores. An id says
/// what an item is: "song.7.annotation.0" is the melody of song 7, the ending ".1" is its rhythm twin, ".2" its drum track.
/// ".drill.0" and up after an item's id are its drills.
/// </summary>
public sealed partial class APIClient
{
    private const string PlaceholderId = "song.85.annotation.0";

    public Catalogue? Catalogue { get; private set; }

    /// <summary>True while the catalogue is loaded. Set it to false to read the catalogue again at the next start.</summary>
    public bool isReady;

    /// <summary>The catalogue's own items, by id.</summary>
    public Dictionary<string, Annotation> allAnnotationsMap = [];

    /// <summary>The melodies and rhythm twins of the songs.</summary>
    public Dictionary<string, Annotation> allSongAnnotationsMap = [];

    /// <summary>Ids of challenges and other items whose progress is measured only by their drills.</summary>
    public readonly HashSet<string> drillsOnlyAnnotationIdMap = [];

    /// <summary>Ids of items that can't be played on the virtual guitar, without their drills.</summary>
    public HashSet<string> notSuitableAnnotationsForVirtualGuitar => Catalogue?.Unsuitable ?? [];

    public void SetData(Catalogue catalogue)
    {
        Catalogue = catalogue;
        allAnnotationsMap = catalogue.Annotations;
        allSongAnnotationsMap = catalogue.SongAnnotations;
        SetSongs(catalogue.Songs);
        isReady = true;
        VadPlayerPrefs.RefreshCourseMaps();
    }

    /// <summary>
    /// A copy with the player's progress; without it if <paramref name="raw"/> is set. With <paramref name="original"/>, the
    /// catalogue's own record. For an unknown id it returns song 85.
    /// </summary>
    public Annotation GetAnnotationById(string annotationId, bool raw = false, bool original = false)
    {
        if (FindAnnotationById(annotationId, raw, original) is { } annotation) return annotation;
        MissingItems.Note(annotationId);
        return Placeholder(annotationId);
    }

    /// <summary>Like <see cref="GetAnnotationById"/>, but null for an unknown id.</summary>
    public Annotation? FindAnnotationById(string annotationId, bool raw = false, bool original = false)
    {
        if (!allAnnotationsMap.TryGetValue(annotationId, out var annotation)) return null;
        if (!original) annotation = annotation.Clone();
        if (!raw) AddUserDataToAnnoation(annotation, filterPlayModeSongs: false);
        return annotation;
    }

    private Annotation Placeholder(string annotationId)
    {
        var annotation = allAnnotationsMap.GetValueOrDefault(PlaceholderId)?.Clone() ?? new Annotation();
        annotation.Id = annotationId;
        return annotation;
    }

    /// <summary>An item with its drills; an unknown id has none.</summary>
    public AnnotationInfo GetAnnotationInfo(string annotationId)
    {
        var info = new AnnotationInfo { annotationId = annotationId };
        if (!allAnnotationsMap.TryGetValue(annotationId, out var annotation)) return info;
        info.hasRhythmChords = hasRhythmTrack(annotationId);
        info.hasDrumTrack = hasDrumTrack(annotationId);
        var drills = annotation.GetDrillIds();
        if (drills.Length == 0 || drills is [var only] && !only.Contains("drill")) return info;
        info.drills = drills.Select(DrillInfo.Of).ToArray();
        info.onlyDrills = drillsOnlyAnnotationIdMap.Contains(annotationId);
        return info;
    }

    public string[] GetAnnotationDrillIds(Annotation annotation) =>
        annotation.GetDrillIds() is [not "", ..] drills ? drills : [];

    /// <summary>The item that a drill belongs to. The id of an item itself is returned unchanged.</summary>
    public static string GetParentAnnotaionIdFromDrillAnnotationId(string annotationId)
    {
        var end = annotationId.IndexOf(".drill.", StringComparison.Ordinal);
        return end < 0 ? annotationId : annotationId[..end];
    }

    /// <summary>The rhythm twin of a melody, or of one of its drills.</summary>
    public static string RhythmTwinId(string annotationId) => annotationId.Replace("n.0", "n.1");

    /// <summary>The melody of a song.</summary>
    public static string MelodyId(int song) => $"song.{song}.annotation.0";

    /// <summary>The melody of a rhythm twin, or of one of its drills.</summary>
    public static string MelodyId(string annotationId) => annotationId.Replace("n.1", "n.0");

    public static bool IsMelody(string annotationId) => annotationId.EndsWith("n.0", StringComparison.Ordinal);

    public static bool IsRhythmTwin(string annotationId) => annotationId.EndsWith("n.1", StringComparison.Ordinal);

    public bool hasRhythmTrack(string annotationId) => HasTrack(annotationId, getRhythmTrackId(annotationId));

    public bool hasDrumTrack(string annotationId) => HasTrack(annotationId, getDrumTrackId(annotationId));

    /// <summary>The id that an item's rhythm track would have.</summary>
    public static string getRhythmTrackId(string annotationId) => TrackId(annotationId, 1);

    /// <summary>The id that an item's drum track would have.</summary>
    public static string getDrumTrackId(string annotationId) => TrackId(annotationId, 2);

    /// <summary>The level of an item, or of the item that a drill belongs to; 0 if unknown.</summary>
    public int getLevelByAnnotationId(string annotationId) =>
        allAnnotationsMap.GetValueOrDefault(GetParentAnnotaionIdFromDrillAnnotationId(annotationId))?.Difficulty ?? 0;

    /// <summary>The title of an item, or of the item that a drill belongs to; empty if unknown.</summary>
    public string getAnnotationName(string annotationId)
    {
        if (annotationId.Contains("song.564.annotation.0"))
        {
            return Localized.String("HOW_TO_PLAY", "How to play:\n") + (GameInfo.isVirtualGuitarMode
                ? Localized.String("LESSON_ALL_OPEN_STRINGS", "All open strings")
                : Localized.String("TUNER_STRING_2", "Tuner: String 2"));
        }
        if (!allAnnotationsMap.TryGetValue(GetParentAnnotaionIdFromDrillAnnotationId(annotationId), out var annotation)) return "";
        var name = string.IsNullOrEmpty(annotation.Inline.DisplayName) ? annotation.DisplyName : annotation.Inline.DisplayName;
        if (!name.Contains(".mscx")) return name;
        return name.Contains('_') ? SongNameFormat.FromMusescoreName(name) : SongNameFormat.FromMusescoreProgressionName(name);
    }

    /// <summary>True if the player uses the virtual guitar, and can't play this item on it.</summary>
    public bool ContainsUnsupportedAnnotation(AnnotationInfo info) =>
        GameInfo.isVirtualGuitarMode && info.DrillIds().Prepend(info.annotationId)
            .Select(GetParentAnnotaionIdFromDrillAnnotationId).Any(notSuitableAnnotationsForVirtualGuitar.Contains);

    private static string TrackId(string annotationId, int track) =>
        annotationId.Contains("drill") ? $"{annotationId}.backing.{track}" : annotationId.Replace("annotation.0", "annotation." + track);

    private bool HasTrack(string annotationId, string trackId) =>
        (annotationId.Contains("drill") || IsMelody(annotationId)) && allAnnotationsMap.ContainsKey(trackId);
}
