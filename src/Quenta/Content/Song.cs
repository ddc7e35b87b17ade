namespace Quenta.Content;

/// <summary>A song of the catalogue with its arrangements.</summary>
public sealed class Song
{
    public string Id = "";
    public int Duration;
    public List<Annotation> Annotations = [];
    public string DisplayName = "";
    public string CoverArtHref = "";

    public Song Clone() => new()
    {
        Id = Id,
        Duration = Duration,
        Annotations = Annotations.Where(annotation => annotation != null).Select(annotation => annotation.Clone()).ToList(),
        DisplayName = DisplayName,
        CoverArtHref = CoverArtHref,
    };
}

/// <summary>What the song file holds, and the answer to every request for a list of songs.</summary>
public sealed class ListSongsResponse
{
    public List<Song> Songs = [];
}
