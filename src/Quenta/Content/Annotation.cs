using Quenta.Foundation;

namespace Quenta.Content;

/// <summary>Anything that can be played: an arrangement of a song, its rhythm twin or drum track, a drill, an exercise.</summary>
public sealed partial class Annotation
{
    private string[]? _drillIds;

    public string Id = "";
    public bool isMinorKey;

    /// <summary>Level from 1 to 12; 0 if it has none.</summary>
    public int Difficulty;

    /// <summary>In seconds.</summary>
    public int Duration;

    public ANN? Ann;
    public string DisplyName = "";
    public List<LocaleText> LocaleDisplayNames = [];

    /// <summary>File name of the recorded track; pictures and backing tracks are named after it.</summary>
    public string TrackHref = "";

    public string TrackHrefFallback = "";

    /// <summary>The score.</summary>
    public MusicSheet Inline = new();

    // The player's progress, which the catalogue adds to the copies it returns.

    public bool Available = true;
    public bool HasRhythmChords;
    public bool HasDrumTrack;
    public int UserBestOverallScore;
    public int UserPlayScore;
    public string[] Drills = [];
    public string[] RhythmDrills = [];

    /// <summary>
    /// A copy without the player's progress, except <see cref="UserBestOverallScore"/>. It shares the score unless <paramref
    /// name="deep"/> is set.
    /// </summary>
    public Annotation Clone(bool deep = false) => new()
    {
        Id = Id,
        isMinorKey = isMinorKey,
        Difficulty = Difficulty,
        Duration = Duration,
        Ann = deep ? Ann?.Clone() : Ann,
        DisplyName = DisplyName,
        LocaleDisplayNames = LocaleDisplayNames,
        TrackHref = TrackHref,
        Inline = deep ? Inline.Clone() : Inline,
        UserBestOverallScore = UserBestOverallScore,
    };

    /// <summary>The track to play: the chords if the player wants them and the song has any, or else the melody.</summary>
    public Annotation TrackOf(SongType type) =>
        type == SongType.Rhythm && HasRhythmChords ? APIClientSingleton.Instance.FindAnnotationById(APIClient.getRhythmTrackId(Id)) ?? this : this;

    /// <summary>The ids in <see cref="Ann"/>, in order; a single empty id if its text is empty.</summary>
    public string[] GetDrillIds() => _drillIds ??= Ann?.Href.Split(',') ?? [];
}

/// <summary>The drills of an item.</summary>
public sealed class ANN
{
    /// <summary>The drills' ids in order, separated by commas. A single id without "drill" in it isn't a drill.</summary>
    public string Href = "";

    public ANN Clone() => new() { Href = Href };
}

public sealed class LocaleText
{
    public string Locale = "";
    public string Text = "";
}

/// <summary>The content of the annotations file.</summary>
public sealed class AnnotationList
{
    public List<Annotation> Values = [];
}
